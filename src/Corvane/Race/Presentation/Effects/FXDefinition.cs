namespace Corvane.Race.Presentation;

/// <summary>A kind of effect, its template, and how many of it are made at once.</summary>
public sealed class FXDefinition
{
    public FXType m_type;
    public int m_startSize;
    public FXGroup? m_effect;
}
