using System.Collections;
using Quillon.Objects;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Prepares the interface: how far a press may slip before it is a drag, and the pages that stay loaded.</summary>
public sealed class GuiInitializer : ComponentSingleton<GuiInitializer>
{
    private const float DefaultPixelDragThreshold = 8;
    private const float DefaultPixelDragDPI = 100;

    private readonly MenuPageIdentifier m_appLoadingPage;
    private readonly MenuPageIdentifier[] m_alwaysLoadedMenuPages = [];
    private readonly DialogPageIdentifier[] m_alwaysLoadedDialogs = [];
    private readonly OverlayPageIdentifier[] m_alwaysLoadedOverlays = [];

    /// <summary>Opens the page that shows how far the start has come.</summary>
    public static void OpenAppLoadingPage() => MenuSystem.Instance.MoveToPage(Instance!.m_appLoadingPage);

    /// <summary>Steps that load the pages which stay loaded.</summary>
    public IEnumerator OpenGuiPages()
    {
        Array.ForEach(m_alwaysLoadedMenuPages, static page => GuiPageLoader.LoadPermanently((int)page));
        Array.ForEach(m_alwaysLoadedDialogs, static page => GuiPageLoader.LoadPermanently((int)page));
        Array.ForEach(m_alwaysLoadedOverlays, static page => GuiPageLoader.LoadPermanently((int)page));
        yield return null;
    }

    /// <summary>A finger slips over more pixels where they are small.</summary>
    public static void FixPixelDragThreshold()
    {
        if (EventSystem.Current is { } events)
        {
            events.DragThreshold = MathF.Round(ScreenExtensions.DPI / DefaultPixelDragDPI * DefaultPixelDragThreshold);
        }
    }

    /// <summary>The window may be moved to a display with smaller pixels.</summary>
    protected override void Update() => FixPixelDragThreshold();
}
