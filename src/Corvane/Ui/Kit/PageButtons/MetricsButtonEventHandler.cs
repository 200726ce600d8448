using Corvane.Platform.Metrics;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Has each press of its button counted, under a name that stays the same in all languages.</summary>
public sealed class MetricsButtonEventHandler : ButtonHandler
{
    private const string NoPage = "null";

    private readonly string m_metricsButtonName = "";

    protected override void OnClick()
    {
        if (m_metricsButtonName.Length > 0)
        {
            MetricsCollector.Collect(new MetricsEvent.ButtonPressed(m_metricsButtonName, Enabled: true, NameOf(MenuSystem.Instance), NameOf(DialogSystem.Instance)));
        }
    }

    private static string NameOf<T>(PageStackSystem<T> pages) where T : GuiPage => pages.CurrentPage.OrNull()?.Identifier is { Length: > 0 } name ? name : NoPage;
}
