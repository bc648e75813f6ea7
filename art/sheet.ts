/** What a file in art/sheets is made of. Its default export maps resource paths to pictures. */
import { type Marks, place, svgDocument } from './kit/pen.ts';

type Borders = [left: number, top: number, right: number, bottom: number];

export interface Picture {
  svg: string;
  w: number;
  h: number;
  scale: number;
  /** How far marks may reach over the edges. Without a margin the picture is not trimmed either. */
  margin: number;
  borders?: Borders;
  /** Its page gives up detail to save two fifths of its bytes. For what never stands still. */
  isRough?: boolean;
}

export type Sheet = Record<string, Picture>;

interface Field {
  w: number;
  h?: number;
  /** Pixels to a design unit. Backdrops and soft things need fewer than the usual 2. */
  scale?: number;
  /** Makes it stretch: how much of each edge keeps its size. Nothing may reach over the edges then. */
  slice?: number | Borders;
  /** Keeps exactly its rectangle, as bars, sectors and backdrops need. */
  whole?: boolean;
}

/** A picture of w x h, drawn from its upper left corner. Shadows and ornaments may reach 32 over its edges. */
export function picture({ w, h = w, scale = 2, slice, whole }: Field, ...marks: Marks[]): Picture {
  const margin = slice === undefined && !whole ? 32 : 0;
  const svg = svgDocument({ x: -margin, y: -margin, w: w + 2 * margin, h: h + 2 * margin, scale }, marks);
  return { svg, w, h, scale, margin, borders: typeof slice === 'number' ? [slice, slice, slice, slice] : slice };
}

/** A picture that is drawn around its middle. */
export const centred = (field: Field, ...marks: Marks[]) =>
  picture(field, place({ x: field.w / 2, y: (field.h ?? field.w) / 2 }, marks));

/** One picture for each entry of a table, at `prefix` + its key. */
export const each = <Table extends object>(
  prefix: string,
  table: Table,
  draw: (value: Table[keyof Table], key: keyof Table) => Picture,
): Sheet =>
  Object.fromEntries(
    (Object.keys(table) as (keyof Table & string)[]).map((key) => [prefix + key, draw(table[key], key)]),
  );
