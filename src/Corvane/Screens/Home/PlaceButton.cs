using Corvane.Localisation;
using Corvane.Screens.Flow;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Leads from home to another page. Some pages are of no use without a server; the button says so.</summary>
public sealed class PlaceButton : Component
{
    private readonly MenuPageIdentifier m_page;
    private readonly DialogPageIdentifier m_dialog;
    private readonly bool m_needsServer;

    /// <summary>On which side of home the page lies: 1 where lines end, -1 where they begin; 0 for one that comes behind a cover.</summary>
    private readonly int m_side;
    private readonly TransitionVisualVariant m_transitionVariant = TransitionVisualVariant.CutoutHorizontal;

    public Bindable<bool> IsOpen { get; } = new(true);

    public void Action_Open()
    {
        if (m_dialog != 0)
        {
            DialogSystem.Instance.ShowPage(m_dialog);
        }
        else if (m_side != 0)
        {
            MenuSystem.Instance.MoveToPageBeside(m_side, m_page);
        }
        else
        {
            MenuSystem.Instance.MoveToPage(m_transitionVariant, m_page);
        }
    }

    public void Action_SayWhyNot() =>
        FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("TITLE_OFFLINE_MODE"), pushMessageToFront: true);

    /// <summary>A page that the game does not have yet has no button.</summary>
    protected override void Awake()
    {
        if (!GuiPageLoader.HasScene(m_dialog != 0 ? (int)m_dialog : (int)m_page))
        {
            SceneObject.SetActive(false);
        }
    }

    protected override void OnEnable() => IsOpen.Value = !m_needsServer || !AppFlow.Offline;
}
