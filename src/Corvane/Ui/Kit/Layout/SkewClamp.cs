namespace Corvane.Ui.Kit;

/// <summary>Sides of a leaning shape to which its content may reach nevertheless.</summary>
[Flags]
public enum SkewClamp { None = 0, Left = 1, Right = 2, Top = 4, Bottom = 8 }
