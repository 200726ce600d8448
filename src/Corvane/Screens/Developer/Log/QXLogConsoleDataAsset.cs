namespace Corvane.Screens.Developer;

/// <summary>How the log's lines are shown to developers.</summary>
public sealed class QXLogConsoleDataAsset : DataAsset
{
    private readonly SupportedLogTypes m_defaultLogTypesToDisplay = SupportedLogTypes.None;
    private readonly int m_logPageElementCountDefaultLimit = 100;
    private readonly Colour m_warningTextColour = Colour.White;
    private readonly Colour m_errorTextColour = Colour.White;
    private readonly Colour m_assertTextColour = Colour.White;
    private readonly Colour m_exceptionTextColour = Colour.White;
    private readonly Colour m_infoTextColour = Colour.White;

    /// <summary>The kinds that are seen at first.</summary>
    public SupportedLogTypes DefaultLogTypesToDisplay => m_defaultLogTypesToDisplay;

    /// <summary>How many rows a page has.</summary>
    public int LogPageElementCountLimit => Math.Max(1, m_logPageElementCountDefaultLimit);

    public Colour ColourOf(LogType type) => type switch
    {
        LogType.Warning => m_warningTextColour,
        LogType.Error => m_errorTextColour,
        LogType.Assert => m_assertTextColour,
        LogType.Exception => m_exceptionTextColour,
        _ => m_infoTextColour,
    };
}
