using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>A place in a <see cref="HubPage"/>, which fetches its page as soon as it wakes up.</summary>
public sealed class SubPageRelocator : Component
{
    private readonly SubPageIdentifier m_subPageToLoad;
    private readonly int m_pageNumber;
    private readonly HubPage? m_hubPage;

    public SubPageIdentifier SubPageToLoad => m_subPageToLoad;

    /// <summary>Places are numbered from 0 on.</summary>
    public int PageNumber => m_pageNumber;

    protected override void Start() => m_hubPage.OrNull()?.LoadSubpage(m_subPageToLoad, m_pageNumber, Transform);
}
