using System.Xml.Linq;

namespace ContentBuilder.Sounds;

/// <summary>A note of a score. Times are in beats from the start of the piece; keys are those of a piano, 60 being C4.</summary>
public readonly record struct ScoreNote(XElement Line, string Instrument, double Start, double Length, int Key, double Force);
