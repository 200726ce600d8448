/*
 * Names file formats as single bits that combine; All, 14, is 2 + 4 + 8.
 */
namespace Quillon;

[Flags]
public enum ExportFormats { None = 0, Txt = 2, Json = 4, Markdown = 8, All = 14 }
