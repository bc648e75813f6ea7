/** The real client, with handles on what no single player can do. */
import '../../src/main.ts';
import './charm.ts';
import './chat.ts';
import './drawing.ts';
import './windows.ts';
