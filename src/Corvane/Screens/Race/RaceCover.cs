using Corvane.Localisation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Covers the screen while a race comes or goes. It is there from the press on, is seen once the wipe has passed, and fades when all is done.</summary>
public abstract class RaceCover : GuiPageContent
{
    private readonly CanvasGroup m_group = null!;
    private readonly LoadingBar m_bar = null!;
    private readonly float m_fadeOutTimeSeconds = 0.25f;
    private bool m_isCovering;
    private GuiPage? m_held;

    /// <summary>What the player waits for.</summary>
    public Bindable<string> LoadingText { get; } = new("");

    /// <summary>The share of a race that is there.</summary>
    protected static float LoadedShare =>
        (RaceManager.Instance == null ? 0 : 0.25f) + (TracksLoader.Instance.OrNull()?.CurrentTrack == null ? 0 : 0.45f) + (CharacterLoader.Instance.OrNull()?.CharacterLoadingComplete == true ? 0.3f : 0);

    /// <summary>Whether there is still something to wait for.</summary>
    protected abstract bool IsBusy { get; }

    /// <summary>The share of that which is done.</summary>
    protected abstract float DoneShare { get; }

    /// <summary>Where a race is run once more, or left while it loads, one page comes over the other.</summary>
    private static bool IsFollowing => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.battle_roster) && OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.track_unloading_blocker);

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        (m_group.Alpha, m_isCovering) = (0, false);
        LoadingText.Value = StringTable.GetString(Strings.LABEL_LOADING_WITH_DOTS);
        AtHide(() => Hold(null));
        Update();
    }

    protected override void Update()
    {
        bool isBusy = IsBusy, covers = isBusy && !GameFlow.Instance!.IsWipeComing;
        m_group.BlocksRaycasts = isBusy;
        Hold(isBusy ? QXSelectableController.OpenPage : null);
        if (covers)
        {
            if (!m_isCovering)
            {
                m_isCovering = true;
                m_bar.Begin(keepsAdvice: IsFollowing);
                OnCover();
            }
            m_group.Alpha = 1;
            m_bar.Follow(DoneShare);
        }
        else if (m_group.Alpha > 0 && !m_bar.IsFull)
        {
            m_bar.Fill();
        }
        else if (m_group.Alpha > 0)
        {
            if (m_group.Alpha == 1)
            {
                OnFade();
            }
            m_group.Alpha = Math.Max(0, m_group.Alpha - (Time.UnscaledDelta / m_fadeOutTimeSeconds));
        }
        else if (!isBusy)
        {
            OnFaded();
        }
    }

    /// <summary>The page begins to be seen.</summary>
    protected virtual void OnCover() { }

    protected virtual void OnFade() { }

    /// <summary>Comes in each frame until the page is closed.</summary>
    protected virtual void OnFaded() => ParentPage.Close();

    /// <summary>Keeps keys from the page beneath, as pointers are, and gives back the one before: while a race loads, pages stay, and others may come.</summary>
    private void Hold(GuiPage? page)
    {
        if (!ReferenceEquals(page, m_held))
        {
            m_held.OrNull()?.SetCovered(false);
            m_held = page;
            page.OrNull()?.SetCovered(true);
        }
    }
}
