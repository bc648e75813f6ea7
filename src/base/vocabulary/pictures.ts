// The pictures of dress items, name plates and the charm room.

const PUBLIC = 'textures/sprite_public';

// Still head frames: bare names that the avatar manager resolves
export const TXK_MOREN_PATH = 'touxiangkuang_moren';
/**
 * No folder in front, unlike the other dress pictures. The dress catalogue leaves `picture`
 * undefined for head frames, so it does not read these.
 */
export const TXK_MONTH_PATH = 'touxiangkuang_yuehuiyuan';
export const TXK_YEAR_PATH = 'touxiangkuang_nianhuiyuan1';
export const TXK_LONG_PATH = 'touxiangkuang_long';
export const TXK_2025_PATH = 'touxiangkuang_2025';
export const TXK_CAISHEN_PATH = 'touxiangkuang_caishen';
/** The default frame at the mahjong table's seats. */
export const TXK_GMAE_MOREN_PATH = 'morenkuang';

// Animated head frames
export const SPINE_MLZW_PATH = `${PUBLIC}/dressAni/mlzw`;
/**
 * The MOON, RICH and YEAR_5 frames have no still picture above, only an animation.
 */
export const SPINE_MOON_PATH = `${PUBLIC}/dressAni/hhyy`;
export const SPINE_RICH_PATH = `${PUBLIC}/dressAni/mashangfacai`;
export const SPINE_YEAR_5_PATH = `${PUBLIC}/dressAni/nianhuiyuan`;

// Turn clocks
export const CLOCK_MOREN_PATH = `${PUBLIC}/dress/clock`;
/**
 * The catalogue in dress.ts builds the constant's name from family and variant, here `CLOCK` and
 * `MONTH`, to fill `picture`. The constants of clocks, bubbles and both tablecloth families must
 * therefore keep the form family_variant_PATH.
 */
export const CLOCK_MONTH_PATH = `${PUBLIC}/dress/naozhong_yuehuiyuan`;
export const CLOCK_YEAR_PATH = `${PUBLIC}/dress/naozhong_neihuiyuan1`;
export const CLOCK_LONG_PATH = `${PUBLIC}/dress/naozhong_long`;
/**
 * File names do not follow the variant: 2025 is `shenian` here, `she` for bubbles and tablecloths,
 * and `2025` for the head frame. A path cannot be worked out from another family's.
 */
export const CLOCK_2025_PATH = `${PUBLIC}/dress/naozhong_shenian`;
export const CLOCK_ML_KING_PATH = `${PUBLIC}/dress/naozhong_meilizhiwang`;
export const CLOCK_CAISHEN_PATH = `${PUBLIC}/dress/naozhong_caishen`;
export const CLOCK_MOON_PATH = `${PUBLIC}/dress/naozhong_huahaoyueyuan`;
/**
 * The last of nine variants. A new one needs a picture in each of the four families that the
 * catalogue looks up, besides its item ids.
 */
export const CLOCK_YEAR_5_PATH = `${PUBLIC}/dress/naozhong_neihuiyuan2`;

// Chat bubbles
export const CHAT_BUBBLE_MOREN_PATH = `${PUBLIC}/dress/qipao_moren`;
export const CHAT_BUBBLE_MONTH_PATH = `${PUBLIC}/dress/qipao_yue`;
/**
 * The `1` marks the ordinary yearly picture; the plain `nian` further down belongs to YEAR_5.
 * Clocks and tablecloths use 1 and 2 instead.
 */
export const CHAT_BUBBLE_YEAR_PATH = `${PUBLIC}/dress/qipao_nian1`;
export const CHAT_BUBBLE_LONG_PATH = `${PUBLIC}/dress/qipao_long`;
export const CHAT_BUBBLE_2025_PATH = `${PUBLIC}/dress/qipao_she`;
export const CHAT_BUBBLE_ML_KING_PATH = `${PUBLIC}/dress/qipao_meilizhiwang`;
export const CHAT_BUBBLE_CAISHEN_PATH = `${PUBLIC}/dress/qipao_caishen`;
export const CHAT_BUBBLE_MOON_PATH = `${PUBLIC}/dress/qipao_huahaoyueyuan11`;
export const CHAT_BUBBLE_YEAR_5_PATH = `${PUBLIC}/dress/qipao_nian`;

// Tablecloths
export const TABLECLOTH_MOREN_PATH = `${PUBLIC}/dress/zhuobu_moren`;
export const TABLECLOTH_MONTH_PATH = `${PUBLIC}/dress/zhuobu_yuehuiyuan`;
export const TABLECLOTH_YEAR_PATH = `${PUBLIC}/dress/zhuobu_nianhuiyuan1`;
export const TABLECLOTH_LONG_PATH = `${PUBLIC}/dress/zhuobu_long`;
export const TABLECLOTH_2025_PATH = `${PUBLIC}/dress/zhuobu_she`;
export const TABLECLOTH_ML_KING_PATH = `${PUBLIC}/dress/zhuobu_meilizhiwang`;
export const TABLECLOTH_CAISHEN_PATH = `${PUBLIC}/dress/zhuobu_caishen`;
export const TABLECLOTH_MOON_PATH = `${PUBLIC}/dress/zhuobu_huahaoyueyuan`;
export const TABLECLOTH_YEAR_5_PATH = `${PUBLIC}/dress/zhuobu_nianhuiyuan2`;

// Tablecloths of kind 108
export const TABLECLOTH_108_MOREN_PATH = `${PUBLIC}/dress/SJ_moren`;
/**
 * The family prefix is `TABLECLOTH_108`, number included, so MONTH gives
 * `TABLECLOTH_108_MONTH_PATH` and does not collide with `TABLECLOTH_MONTH_PATH`.
 */
export const TABLECLOTH_108_MONTH_PATH = `${PUBLIC}/dress/SJ_yuehuiyuan`;
export const TABLECLOTH_108_YEAR_PATH = `${PUBLIC}/dress/SJ_nianhuiyuan1`;
export const TABLECLOTH_108_LONG_PATH = `${PUBLIC}/dress/SJ_long`;
export const TABLECLOTH_108_2025_PATH = `${PUBLIC}/dress/SJ_she`;
export const TABLECLOTH_108_ML_KING_PATH = `${PUBLIC}/dress/SJ_meilizhiwang`;
export const TABLECLOTH_108_CAISHEN_PATH = `${PUBLIC}/dress/SJ_caishen`;
export const TABLECLOTH_108_MOON_PATH = `${PUBLIC}/dress/SJ_huahaoyueyuan`;
export const TABLECLOTH_108_YEAR_5_PATH = `${PUBLIC}/dress/SJ_nianhuiyuan2`;

// Table backgrounds; the default tablecloth has none
export const GAME_205_TABLECLOTH_MONTH_PATH = `${PUBLIC}/bgs/dazhuobu_yue1`;
/**
 * These lie in `bgs`, not `dress`, and their names begin with `GAME_205_`, which is no family
 * prefix. The catalogue's `picture` is thus the item's own picture and never one of these, so a
 * new tablecloth variant needs its background added separately.
 */
export const GAME_205_TABLECLOTH_YEAR_PATH = `${PUBLIC}/bgs/dazhuobu_nian1`;
export const GAME_205_TABLECLOTH_LONG_PATH = `${PUBLIC}/bgs/dazhuobu_long`;
export const GAME_205_TABLECLOTH_2025_PATH = `${PUBLIC}/bgs/dazhuobu_she`;
export const GAME_205_TABLECLOTH_ML_KING_PATH = `${PUBLIC}/bgs/dazhuobu_meilizhiwang`;
export const GAME_205_TABLECLOTH_CAISHEN_PATH = `${PUBLIC}/bgs/dazhuobu_caishen`;
export const GAME_205_TABLECLOTH_MOON_PATH = `${PUBLIC}/bgs/dazhuobu_huahaoyueyuan`;
export const GAME_205_TABLECLOTH_YEAR_5_PATH = `${PUBLIC}/bgs/dazhuobu_nian2`;

// Name plates; PUR is for yearly members from level 5
export const VIP_LEVEL_MONTH_PATH = `${PUBLIC}/mingpai_yuehuiyuandi`;
export const VIP_LEVEL_YEAR_PATH = `${PUBLIC}/mingpai_nianhuiyuanhong1`;
/**
 * As with the bubbles, the file without a number is the one for the higher level, and `hong1`
 * above is the ordinary yearly plate.
 */
export const VIP_LEVEL_YEAR_PUR_PATH = `${PUBLIC}/mingpai_nianhuiyuandi`;

// Bullet-comment backgrounds; PT is for users without membership
export const DAN_LEVEL_PT_PATH = 'textures/charm/qiangweisai_danmuputongdi';
export const DAN_LEVEL_MONTH_PATH = 'textures/charm/qiangweisai_danmuyuedi';
export const DAN_LEVEL_YEAR_PATH = 'textures/charm/qiangweisai_danmunian1di';
/**
 * The same pairing again: `nian1di` for ordinary yearly members, `niandi` from level 5. Swapping
 * the two would show each group the other's background.
 */
export const DAN_LEVEL_YEAR_PUR_PATH = 'textures/charm/qiangweisai_danmuniandi';

// Charm tasks of type 1, 2 and 3, and the contest's awards
export const TASK_CHARM_TIME_PATH = 'textures/charm/charmTask1';
/**
 * The numbers in the file names agree with `TASK_TYPE`: 1 minutes, 2 comments, 3 items.
 */
export const TASK_CHARM_DAN_PATH = 'textures/charm/charmTask2';
export const TASK_CHARM_ITEM_PATH = 'textures/charm/charmTask3';
/**
 * One picture for each currency of `CONTEST_AWARDS`, not for each amount: 500 and 300 diamonds
 * share this one. Unlike the paths above, these two do not start with `textures/`.
 */
export const CHARM_DIAMOND_AWARD = 'pay/heap/diamond3';
export const CHARM_GOLD_AWARD = 'pay/heap/gold4';
