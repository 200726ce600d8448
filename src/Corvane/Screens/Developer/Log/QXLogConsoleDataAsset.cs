namespace Corvane.Screens.Developer;

/// <summary>How the log's lines are shown to developers.</summary>
public sealed class QXLogConsoleDataAsset : DataAsset
{
    private readonly SupportedLogTypes m_defaultLogTypesToDisplay = SupportedLogTypes.None;
    private readonly SupportedLogTypes m_importantLogTypesToDisplay = SupportedLogTypes.None;
    private readonly bool m_showDetailedViewOnImportantLogType;
    private readonly int m_maxPageToDisplay = 10;
    private readonly bool m_alwaysOpenOnMostRecentPage;
    private readonly int m_logPageElementCountDefaultLimit = 100;
    private readonly int m_logPageElementMinCount = 10;
    private readonly int m_logPageElementMaxCount = 100;
    private readonly int m_fontSizeMin = 10;
    private readonly int m_fontSizeMax = 30;
    private readonly Colour m_warningTextColour = Colour.White;
    private readonly Colour m_errorTextColour = Colour.White;
    private readonly Colour m_assertTextColour = Colour.White;
    private readonly Colour m_exceptionTextColour = Colour.White;
    private readonly Colour m_infoTextColour = Colour.White;

    /// <summary>The kinds that are seen at first.</summary>
    public SupportedLogTypes DefaultLogTypesToDisplay => m_defaultLogTypesToDisplay;

    /// <summary>The kinds that open the log by themselves.</summary>
    public SupportedLogTypes ImportantLogTypesToDisplay => m_importantLogTypesToDisplay;

    /// <summary>Each important line is told in full, one after the other.</summary>
    public bool ShowDetailedViewOnImportantLogType => m_showDetailedViewOnImportantLogType;

    /// <summary>How many pages have a button at a time.</summary>
    public int LogPaginationMaxCount => Math.Max(1, m_maxPageToDisplay);

    /// <summary>The console opens where the newest line stands.</summary>
    public bool AlwaysOpenOnMostRecentPage => m_alwaysOpenOnMostRecentPage;

    /// <summary>How many rows a page has at first, and between which numbers that can be chosen.</summary>
    public int LogPageElementCountLimit => Math.Max(1, m_logPageElementCountDefaultLimit);

    public int LogPageElementMinCount => Math.Max(1, m_logPageElementMinCount);

    public int LogPageElementMaxCount => m_logPageElementMaxCount;

    public int FontSizeMin => m_fontSizeMin;

    public int FontSizeMax => m_fontSizeMax;

    public Colour ColourOf(EngineLogType type) => type switch
    {
        EngineLogType.Warning => m_warningTextColour,
        EngineLogType.Error => m_errorTextColour,
        EngineLogType.Assert => m_assertTextColour,
        EngineLogType.Exception => m_exceptionTextColour,
        _ => m_infoTextColour,
    };
}
