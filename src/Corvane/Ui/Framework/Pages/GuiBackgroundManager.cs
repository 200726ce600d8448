using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>Shows what lies behind the pages of the menus, or lets the world be seen. One fades into the other while the pages change.</summary>
public sealed class GuiBackgroundManager : ComponentSingleton<GuiBackgroundManager>
{
    private readonly CanvasGroup? m_defaultBackground;
    private readonly CanvasGroup? m_darkBackground;
    private readonly float m_showDuration = 0.08f;
    private readonly float m_hideDuration = 0.24f;
    private Active m_active;
    private Routine? m_fade;

    public enum Active { None, Default, Dark, NoChange }

    public void SetBackgroundActive(Active active)
    {
        if (active != Active.NoChange && active != m_active)
        {
            m_active = active;
            StopRoutine(m_fade);
            m_fade = StartRoutine(Fade());
        }
    }

    private IEnumerator Fade()
    {
        while (!(IsThere(m_defaultBackground, Active.Default) & IsThere(m_darkBackground, Active.Dark)))
        {
            yield return null;
        }
    }

    /// <summary>Moves a background on for this frame, and tells whether it has come or gone.</summary>
    private bool IsThere(CanvasGroup? background, Active when)
    {
        if (background.OrNull() is not { } group)
        {
            return true;
        }
        bool isWanted = m_active == when, isSeen = FullScreenTransitionManager.Instance.OrNull() is not { IsCovered: true };
        group.Alpha = Maths.Clamp01(group.Alpha + ((isSeen ? Time.UnscaledDelta : 1) * (isWanted ? 1 / m_showDuration : -1 / m_hideDuration)));
        group.SceneObject.SetActive(group.Alpha > 0);
        return group.Alpha == (isWanted ? 1 : 0);
    }
}
