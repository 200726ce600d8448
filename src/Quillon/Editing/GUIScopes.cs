namespace Quillon.Editing;

/// <summary>What whoever draws tools for developers draws them with, one after the other.</summary>
public static class GUI
{
    public static Colour Colour { get; set; } = Colour.White;

    public static Colour ContentColour { get; set; } = Colour.White;

    public static Colour BackgroundColour { get; set; } = Colour.White;

    public static DataAsset? Skin { get; set; }

    /// <summary>Places what is drawn; null as long as nothing is.</summary>
    public static IGUILayout? Layout { get; set; }
}

/// <summary>Rows and columns, in which flexible spaces share what is left.</summary>
public interface IGUILayout
{
    void BeginGroup(bool isHorizontal);

    void AddFlexibleSpace();

    void EndGroup();
}

/// <summary>A label of such tools.</summary>
public sealed record GUIContent(string? Text);

/// <summary>Sorts labels by their texts; a missing one comes first.</summary>
public sealed class GUIContentComparer(StringComparison stringComparison) : IComparer<GUIContent?>
{
    public static readonly GUIContentComparer Comparer = new(StringComparison.Ordinal);

    public int Compare(GUIContent? x, GUIContent? y) => string.Compare(x?.Text, y?.Text, stringComparison);
}

/// <summary>Draws in other colours until its end; those that are not given stay.</summary>
public readonly struct GUIColourScope : IDisposable
{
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

    public void Dispose() => (GUI.Colour, GUI.ContentColour, GUI.BackgroundColour) = (m_originalColour, m_originalContentColour, m_originalBackgroundColour);
}

/// <summary>Draws with another skin until its end.</summary>
public readonly struct GUISkinScope : IDisposable
{
    public readonly DataAsset? OriginalSkin = GUI.Skin;

    public GUISkinScope(bool condition, DataAsset? skin) => GUI.Skin = condition ? skin : GUI.Skin;

    public GUISkinScope(DataAsset? skin)
        : this(true, skin)
    {
    }

    public void Dispose() => GUI.Skin = OriginalSkin;
}

/// <summary>Centres what is drawn until its end, between left and right or between top and bottom.</summary>
public abstract class GUICentreScope : IDisposable
{
    private readonly bool m_enabled;

    protected GUICentreScope(bool isEnabled, bool isHorizontal)
    {
        m_enabled = isEnabled;
        if (m_enabled)
        {
            GUI.Layout?.BeginGroup(isHorizontal);
            GUI.Layout?.AddFlexibleSpace();
        }
    }

    public void Dispose()
    {
        if (m_enabled)
        {
            GUI.Layout?.AddFlexibleSpace();
            GUI.Layout?.EndGroup();
        }
    }
}

public sealed class GUIHorizontalCentreScope(bool isEnabled) : GUICentreScope(isEnabled, isHorizontal: true);

public sealed class GUIVerticalCentreScope(bool isEnabled) : GUICentreScope(isEnabled, isHorizontal: false);
