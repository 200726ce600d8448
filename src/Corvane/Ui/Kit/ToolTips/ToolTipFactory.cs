using Corvane.Data.Bundles;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Shows tool tips on a canvas above all pages, where nothing cuts them off.</summary>
public sealed class ToolTipFactory : ComponentSingleton<ToolTipFactory>
{
    /// <summary>The content bundle that holds them.</summary>
    private const string ToolTips = "tooltips";

    private readonly List<ToolTipViewController> m_shown = [];

    /// <summary>Shows a tool tip; null without its bundle.</summary>
    /// <param name="parameters">What it shows, and for which element.</param>
    /// <param name="onDismissed">Comes when it begins to go, however that came about.</param>
    public ToolTipViewController? DeployToolTip(ToolTipParameters parameters, Action? onDismissed = null)
    {
        if (AssetManager.Instance!.LoadObject<ToolTipViewController>("tool_tip", ToolTips) is not { } template)
        {
            return null;
        }
        ToolTipViewController tip = Instantiate(template, Transform);
        m_shown.Add(tip);
        tip.Show(parameters, () =>
        {
            m_shown.Remove(tip);
            onDismissed?.Invoke();
        });
        return tip;
    }

    protected override void Awake()
    {
        base.Awake();
        AssetManager.Instance!.LoadBundle(ToolTips);
        DialogSystem.Instance.OnGUIPageOpening += DismissCovered;
        OverlaySystem.Instance.OnGUIPageOpened += DismissCovered;
    }

    protected override void OnDestroy()
    {
        DialogSystem.Instance.OnGUIPageOpening -= DismissCovered;
        OverlaySystem.Instance.OnGUIPageOpened -= DismissCovered;
        base.OnDestroy();
    }

    /// <summary>Takes away all tool tips that a press takes away, and tells whether there were any.</summary>
    public bool DismissAll()
    {
        ToolTipViewController[] passing = [.. m_shown.Where(tip => tip.IsPassing)];
        Array.ForEach(passing, tip => tip.Dismiss());
        return passing.Length > 0;
    }

    /// <summary>Few overlays lie over the menus, most stand beside them.</summary>
    private void DismissCovered(OverlayPage page)
    {
        if (MenuSystem.Instance.CurrentPage is { IsCovered: true } && !page.Content.Any(static content => content is TooltipOverlay))
        {
            DismissCovered();
        }
    }

    private void DismissCovered(DialogPage page) => DismissCovered();

    /// <summary>A page lies over what they explain. Those that only code takes away know for themselves.</summary>
    private void DismissCovered() => m_shown.FindAll(static tip => !tip.IsLasting).ForEach(static tip => tip.Dismiss(immediate: true));
}
