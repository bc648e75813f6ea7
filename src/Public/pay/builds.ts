/** What a build sells, and what its order request says. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_CREATEORDER, HTTP_CREATEORDER_WX_MINIGAME, PAY_TYPE } from '../../base/lobby_define.ts';
import { CATALOGUES, type Catalogue, IOS_STORE_CHANNEL } from '../../base/vocabulary/products.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { type PlatformKind, platform } from '../../platform/index.ts';
import { isMarketBuild } from '../edition.ts';

interface Wish {
  /**
   * The pay page and Android send this as propid; the mini-game sends productId in its place.
   */
  number: number;
  payType: number;
  productId: string;
}

interface Build {
  catalogue(): Catalogue;
  template: string;
  /** The request's parameters, beside those of every build. */
  params(wish: Wish): Record<string, string | number>;
}

/** On iOS the mini-game runtime pays only after it has said that it may; else a service conversation does. */
export const runtimeMayPay = () => platform.miniGame?.system !== 'ios' || g_the_global_data.m_bIOSIsSupportMidasPayment;

/**
 * Gives 1 off iOS, 3 on iOS once the runtime may pay, and 2 on iOS until then.
 */
function miniGameChannel() {
  if (platform.miniGame?.system !== 'ios') return 1;
  return runtimeMayPay() ? 3 : 2;
}

/**
 * Web and iOS share this request and differ only in what they sell, so each adds its own
 * catalogue.
 */
const byPayPage: Omit<Build, 'catalogue'> = {
  template: HTTP_CREATEORDER,
  params: ({ number, payType }) => ({
    propid: number,
    isbox: 1,
    'ext[channel]': 98,
    'ext[version]': payType === PAY_TYPE.PT_WEIXIN ? 3 : 2,
  }),
};

const BUILDS: Record<PlatformKind, Build> = {
  web: { ...byPayPage, catalogue: () => CATALOGUES.app },
  ios: {
    ...byPayPage,
    // A function, so the channel is looked up at each call and not fixed when the module loads.
    catalogue: () => CATALOGUES[g_the_global_data._int_channelid === IOS_STORE_CHANNEL ? 'iosStore' : 'app'],
  },
  android: {
    catalogue: () => CATALOGUES.android,
    template: HTTP_CREATEORDER,
    // Version 4 needs both the Huawei payment type and a market build; either one alone gives 2.
    params: ({ number, payType }) => ({
      propid: number,
      'ext[version]': payType === PAY_TYPE.PT_HUAWEI && isMarketBuild() ? 4 : 2,
    }),
  },
  minigame: {
    // Rests on the same test as miniGameChannel, so the by-page catalogue goes with channel 2 and
    // the other with 1 or 3. The two must keep agreeing.
    catalogue: () => CATALOGUES[runtimeMayPay() ? 'miniGame' : 'miniGameByPage'],
    template: HTTP_CREATEORDER_WX_MINIGAME,
    params: ({ productId }) => ({
      propid: productId,
      'ext[channel]': miniGameChannel(),
      'ext[openid]': UrlEncodeString(g_the_global_data.get_openid_value('openid')),
    }),
  },
};

export const thisBuild = () => BUILDS[platform.kind];
