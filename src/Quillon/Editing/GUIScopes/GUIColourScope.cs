/*
 * Saves the three colours of GUI when made, sets the given ones and writes the saved ones back in
 * Dispose, so nested scopes must end in reverse order.
 */
namespace Quillon.Editing;

/// <summary>Draws in other colours until its end; those that are not given stay.</summary>
public readonly struct GUIColourScope : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so these hold the colours from before
    /// the change.
    /// </summary>
    private readonly Colour m_originalColour = GUI.Colour;
    private readonly Colour m_originalContentColour = GUI.ContentColour;
    private readonly Colour m_originalBackgroundColour = GUI.BackgroundColour;

    public GUIColourScope(bool condition, Colour? colour = null, Colour? contentColour = null, Colour? backgroundColour = null)
    {
        if (condition)
        {
            (GUI.Colour, GUI.ContentColour, GUI.BackgroundColour) = (colour ?? GUI.Colour, contentColour ?? GUI.ContentColour, backgroundColour ?? GUI.BackgroundColour);
        }
    }

    public GUIColourScope(Colour? colour = null, Colour? contentColour = null, Colour? backgroundColour = null)
        : this(true, colour, contentColour, backgroundColour)
    {
    }

    /// <summary>
    /// Writes back even if the condition was false, which undoes colours set meanwhile.
    /// </summary>
    public void Dispose() => (GUI.Colour, GUI.ContentColour, GUI.BackgroundColour) = (m_originalColour, m_originalContentColour, m_originalBackgroundColour);
}
