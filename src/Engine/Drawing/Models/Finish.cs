namespace Engine;

/// <summary>How a surface takes the light; the number stands beside the colour of each point.</summary>
public enum Finish { Matt = 0, Satin = 51, Gloss = 102, Metal = 179, Signal = 217, Glow = 255 }
