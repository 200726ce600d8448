using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>What a page shows and does.</summary>
public abstract class GuiPageContent : Component
{
    /// <summary>Comes before the page is seen.</summary>
    public virtual void OnShow() { }

    public virtual void OnHide() { }
}

/// <summary>A page of the menus: its name, its content, and how it comes and goes.</summary>
public sealed class GuiPage : Component
{
    private string m_identifier = "";
    private CanvasGroup m_rootCanvasGroups = null!;
    private GuiPageContent? m_content;
    private Selectable? m_firstSelected;
    private Camera? m_coveredCamera;
    private float m_showDuration = 0.24f;
    private float m_hideDuration = 0.12f;
    private Routine? m_fade;
    private PageEntrance? m_entrance;

    public string Identifier => m_identifier;

    /// <summary>Whether nothing is seen behind the page, so that the camera there rests.</summary>
    private bool Covers
    {
        set
        {
            if (m_coveredCamera.OrNull() is { } camera)
            {
                camera.Enabled = !value;
            }
        }
    }

    /// <summary>Shows the page; it can be used at once, while it still fades in.</summary>
    public void Show()
    {
        m_rootCanvasGroups.Interactable = m_rootCanvasGroups.BlocksRaycasts = true;
        SceneObject.SetActive(true);
        m_content.OrNull()?.OnShow();
        Input.QXInputModule.Current.OrNull()?.SetSelectedSceneObjectWithMemory(m_firstSelected.OrNull()?.SceneObject);
        Fade(1, m_showDuration);
    }

    public void Hide()
    {
        m_rootCanvasGroups.Interactable = m_rootCanvasGroups.BlocksRaycasts = false;
        m_content.OrNull()?.OnHide();
        Covers = false;
        Fade(0, m_hideDuration);
    }

    protected override void Update()
    {
        if (m_rootCanvasGroups.Interactable)
        {
            Input.QXInputModule.Current.OrNull()?.ReplaceHiddenSelection(Transform);
        }
    }

    private void Fade(float alpha, float seconds)
    {
        StopRoutine(m_fade);
        m_entrance ??= new PageEntrance(Transform);
        m_entrance.Show(alpha > 0 ? 0 : PageEntrance.Duration);
        m_fade = StartRoutine(FadeTo(alpha, seconds));
    }

    private IEnumerator FadeTo(float alpha, float seconds)
    {
        float from = m_rootCanvasGroups.Alpha;
        for (float time = 0; time < Math.Max(seconds, alpha > 0 ? PageEntrance.Duration : 0); time += Time.UnscaledDelta)
        {
            m_rootCanvasGroups.Alpha = float.Lerp(from, alpha, EaseUtilities.OutCubic(Maths.Clamp01(time / seconds)));
            if (alpha > 0)
            {
                m_entrance!.Show(time);
            }
            yield return null;
        }
        m_rootCanvasGroups.Alpha = alpha;
        m_entrance!.Show(PageEntrance.Duration);
        Covers = alpha > 0;
        SceneObject.SetActive(alpha > 0);
    }
}
