/*
 * Checks the message records against the wire in two ways. The first test walks the field table of
 * each exported record class and collects layout oddities; the others encode and decode chosen
 * records and compare exact bytes. A slip in an offset or a size shows up in the first, a wrong
 * type or byte order in the second.
 */
import { expect, test } from 'vitest';
import { decode, encode, type RecordClass, WireRecord } from '../codec/index.ts';
import * as gate from './CMD_Gate.ts';
import * as common from './def/GlobalDef.ts';
import * as frame from './frame/GlobalFrame.ts';
import * as game from './game/CMD_Game.ts';
import * as match from './match/CMD_Match.ts';
import * as plaza from './plaza/CMD_Plaza.ts';

/**
 * Modules also export constants and helper functions, so only classes derived from WireRecord are
 * kept. Each is built without values, since just its layout is read.
 */
const records = [common, gate, plaza, game, match, frame]
  .flatMap((module) => Object.entries<unknown>(module))
  .filter(([, value]) => typeof value === 'function' && value.prototype instanceof WireRecord)
  .map(([name, type]) => ({ name, record: new (type as RecordClass)() }));

test('fields lie within their record, on their natural boundary, with no hole wider than alignment asks', () => {
  const oddities: string[] = [];
  for (const { name, record } of records) {
    // The first byte after the previous field, which relies on the table being in offset order.
    let end = 0;
    for (const field of record.fieldTable) {
      // Records and texts are exempt because their width is not their alignment: the 20-byte
      // logoninfo rightly stands at offset 12 in CMD_GATE_WS.
      const plain = field.type !== 'class' && field.type !== 'char';
      if (field.offset < end) oddities.push(`${name}.${field.name} overlaps`);
      // Alignment skips fewer bytes than the field is wide, and at most 7. A u32 may start at 8
      // after an end at 6, but not after one at 4.
      if (field.offset - end >= Math.min(field.width, 8)) oddities.push(`${name}.${field.name} leaves a hole`);
      if (plain && field.offset % field.width) oddities.push(`${name}.${field.name} is misaligned`);
      end = field.offset + field.width * (field.count || 1);
    }
    // Up to 7 bytes of padding may close a record: tagUserInfoHead ends at 244 of 248.
    if (end > record.fieldSize || record.fieldSize - end >= 8) oddities.push(`${name} ends at ${end}`);
  }
  // Guards against a filter that quietly loses records and so checks too little.
  expect(records.length).toBeGreaterThan(175);
  expect(oddities).toEqual(['tagUserInfoHead.byItemNum overlaps']);
});

/** A record and every run of its bytes that is not zero, by offset. */
const exact: [WireRecord, number, Record<number, string>][] = [
  [
    new common.CMD_Head({
      CmdInfo: { wDataSize: 0x102, cbCheckCode: 3, cbMessageVer: 68 },
      CommandInfo: { wSubCmdID: 65535 },
    }),
    8,
    { 0: '02010344', 6: 'ffff' },
  ],
  [
    new common.tagUserInfoHead({
      dwUserRight: 2 ** 31,
      UserScoreInfo: { lGold: 2 ** 32 + 2 ** 31, lScore: -1, logonattime: 2 ** 32 - 1, lBeauty: -2 },
      lRose: 1,
    }),
    248,
    { 15: '80', 35: '8001', 40: 'ffffffff', 140: 'fffffffffeffffff', 240: '01' },
  ],
  [
    new plaza.CMD_GP_LogonByAccounts2({
      szAccounts: 'a'.repeat(32),
      szPassWord: 'b',
      logoninfo: { kindid: 298 },
      dwClientIP: 0xc8030201,
    }),
    196,
    { 38: '61'.repeat(32), 70: '62', 184: '2a01', 192: '010203c8' },
  ],
  [
    new plaza.CMD_GP_LogonSuccess({ cbMember: 0x85, iGold: -5, dbMemberOverTime: 2, serverinfo: [{}, { wIMPort: 9 }] }),
    112,
    { 1: '85', 40: 'fbffffffffffffff', 71: '40', 108: '09' },
  ],
  [
    new plaza.CMD_GP_TranGameGold({ wKindID: 1, lGold: 10000, szPassWord1: 'a', szPassWord2: 'b' }),
    112,
    { 4: '01', 8: '1027', 16: '61', 49: '62' },
  ],
  [
    new plaza.CMD_Auxi_KingListResp({ matchId: [0, 0, 0, 1], nickName3: 'n', faceUrl0: 'a', faceUrl3: 'd' }),
    1616,
    { 76: '01', 464: '6e', 592: '61', 1360: '64' },
  ],
  [new game.CMD_GR_UserInfo({ diamond: -1, gold: 2 ** 31, charm: 3 }), 20, { 4: 'ffffffff', 11: '80', 16: '03' }],
  [
    new match.CMD_GR_RespJoinMatch({ matchInfo: { matchID: 2 ** 40, gameRule: 'g', ruleDesc: 'r' }, errMsg: 'e' }),
    968,
    { 13: '01', 65: '67', 577: '72', 840: '65' },
  ],
  [
    new frame.CMD_GF_CharmUserLogResp({ logs: [{}, { charm: -1 }, {}, { rank: 7, faceurl: 'u' }] }),
    1656,
    { 440: 'ffffffff', 1248: '07', 1400: '75' },
  ],
];

test.each(exact.map((row) => [row[0].constructor.name, ...row] as const))(
  '%s on the wire',
  (_name, sent, size, runs) => {
    // Starts from zeros, so a stray byte outside the listed runs fails too. For CMD_Head, 0x102
    // gives 02 01, and wSubCmdID lands at 4 + 2 = 6.
    const wire = Buffer.alloc(size);
    for (const [offset, digits] of Object.entries(runs)) wire.write(digits, Number(offset), 'hex');
    expect(Buffer.from(encode(sent)).toString('hex')).toBe(wire.toString('hex'));
    expect(decode(sent.constructor as RecordClass, wire)).toEqual(sent);
  },
);

test('where two fields overlap, the later one wins', () => {
  // As a double, 2 has a single nonzero byte, 0x40, at offset 175. byItemNum[0] covers 174 and 175
  // and is written later, so its zero wipes that byte and the double reads back as 0.
  const wire = encode(new common.tagUserInfoHead({ szMemberOverTime: 2, byItemNum: [0, 5] }));
  const { szMemberOverTime, byItemNum } = decode(common.tagUserInfoHead, wire);
  expect([szMemberOverTime, byItemNum[0], byItemNum[1]]).toEqual([0, 0, 5]);
});

test('a logon error may end anywhere after its code', () => {
  const body = Buffer.from('\x03\0\0\0denied');
  // The text starts at 4, so an end of 4 leaves it empty and an end of 7 leaves three characters.
  const texts = [4, 7, 10].map((end) => decode(plaza.CMD_GP_LogonError, body, 0, end).szErrorDescribe);
  expect(texts).toEqual(['', 'den', 'denied']);
});
