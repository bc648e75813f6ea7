// What the aux server's requests share. They go under MDM_GP_AUXI and their replies come under MDM_GP_LOGON.
import { i32, text } from '../../codec/index.ts';

export const MDM_GP_AUXI = 4;

/** The user's password digest, twice, behind a request's own fields. */
export const digestsAt = (offset: number) => ({ szPassWord1: text(offset, 33), szPassWord2: text(offset + 33, 33) });

// The server spells the user id in two ways.
export const byUserid = { userid: i32(0), ...digestsAt(4) };
export const byUserId = { userId: i32(0), ...digestsAt(4) };

/** Pages count from 1; a reply with `totalPage` 0 is an empty list. */
export const pageByUserid = { userid: i32(0), pageNum: i32(4), ...digestsAt(8) };
export const pageByUserId = { userId: i32(0), pageNum: i32(4), ...digestsAt(8) };
