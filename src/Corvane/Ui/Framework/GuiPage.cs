using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>
/// One screen of the interface, at the root of a scene of its own. It can be used from its first frame, while it still fades in, and is
/// inactive while it is hidden. It wakes last of all in its scene.
/// </summary>
[ExecutionOrder(10000)]
public abstract class GuiPage : Component
{
    private readonly SceneObject[] m_objectsToActivate = [];
    private readonly float m_showDuration = 0.24f;

    /// <summary>Together with the loading, which goes on meanwhile, the next page is to be seen within a tenth of a second.</summary>
    private readonly float m_hideDuration = 0.08f;
    private readonly List<GuiPageContent> m_content = [];
    private CanvasGroup m_group = null!;
    private PageEntrance? m_entrance;
    private Routine? m_fade;
    private Selectable? m_lastSelected;

    public enum State { Hidden, Opening, Showing, Closing }

    public State CurrentState { get; private set; }

    /// <summary>The scene that holds the page, by which the page is known.</summary>
    public string SceneName { get; private set; } = "";

    /// <summary>What the page was opened with.</summary>
    public GuiPageParameters? PageParameters { get; private set; }

    /// <summary>Whether pointer and keys may reach the page at the moment.</summary>
    protected virtual bool IsUsable => true;

    /// <summary>Shows the page and tells when it has faded in.</summary>
    public void Show(GuiPageParameters? parameters, Action? onComplete = null)
    {
        (CurrentState, PageParameters) = (State.Opening, parameters);
        SetActive(true);
        SetInteractable(IsUsable);
        ForEachContent(content => content.OnShow(parameters));
        m_lastSelected = null;
        Select();
        Fade(1, m_showDuration, () =>
        {
            CurrentState = State.Showing;
            ForEachContent(content => content.ShowComplete(parameters));
            onComplete?.Invoke();
        });
    }

    /// <summary>Hides the page and tells when it is gone; at once when the app restarts.</summary>
    public void Hide(UISystemClosureReason reason, Action? onComplete = null)
    {
        CurrentState = State.Closing;
        SetInteractable(false);
        if (reason == UISystemClosureReason.AppRestartClose || !IsActiveAndEnabled)
        {
            StopRoutine(m_fade);
            Complete();
        }
        else
        {
            Fade(0, m_hideDuration, Complete);
        }

        void Complete()
        {
            CurrentState = State.Hidden;
            m_group.Alpha = 0;
            ForEachContent(content => content.OnHide(PageParameters, reason));
            SetActive(false);
            onComplete?.Invoke();
        }
    }

    /// <summary>Closes this very page; nothing when it is gone or going already.</summary>
    public abstract void Close();

    /// <summary>Does what the player expects of the way back.</summary>
    public void GoBack()
    {
        if (m_group.Interactable && m_content.Count > 0)
        {
            m_content[0].OnBack();
        }
    }

    /// <summary>Lets pointer and keys reach the page or not; the selection comes back with them.</summary>
    public void SetInteractable(bool interactable)
    {
        if (!interactable && QXSelectableController.Instance.OrNull()?.CurrentlySelected.OrNull() is { } selected && selected.Transform.IsChildOf(Transform))
        {
            m_lastSelected = selected;
        }
        m_group.Interactable = m_group.BlocksRaycasts = interactable;
        if (interactable && CurrentState == State.Showing)
        {
            Select();
        }
    }

    internal void Enter(GuiPageParameters? parameters) => ForEachContent(content => content.OnEnter(parameters));

    protected override void Awake()
    {
        SceneName = SceneObject.Scene.Name;
        m_group = GetComponent<CanvasGroup>().OrNull() ?? SceneObject.AddComponent<CanvasGroup>();
        (m_group.Alpha, m_group.Interactable, m_group.BlocksRaycasts) = (0, false, false);
        SceneObject.GetComponents(m_content);
    }

    protected override void Start()
    {
        GuiPageRegistry.Instance.RegisterGuiPage(this);
        if (CurrentState == State.Hidden)
        {
            SetActive(false);
        }
    }

    protected override void OnDestroy() => GuiPageRegistry.Instance.UnregisterGuiPage(this);

    private void Select()
    {
        Selectable? first = m_lastSelected.OrNull() is { IsActiveAndEnabled: true } last ? last : m_content.Select(content => content.FirstSelected).FirstOrDefault(control => control != null);
        if (m_group.Interactable && first != null)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(first);
        }
    }

    private void SetActive(bool active)
    {
        foreach (SceneObject part in m_objectsToActivate)
        {
            part.SetActive(active);
        }
        SceneObject.SetActive(active);
    }

    /// <summary>A content that fails does not keep the others, or the page, from going on.</summary>
    private void ForEachContent(Action<GuiPageContent> call)
    {
        foreach (GuiPageContent content in m_content)
        {
            try
            {
                call(content);
            }
            catch (Exception failure)
            {
                QXOutput.LogException(failure, content);
            }
        }
    }

    private void Fade(float alpha, float seconds, Action onComplete)
    {
        StopRoutine(m_fade);
        m_fade = StartRoutine(FadeTo(alpha, seconds, onComplete));
    }

    /// <summary>A page stays visible for long when it goes and comes quickly, so that the bare background is seen for a blink only.</summary>
    private IEnumerator FadeTo(float alpha, float seconds, Action onComplete)
    {
        m_entrance ??= new PageEntrance(Transform);
        float from = m_group.Alpha;
        for (float time = Time.UnscaledDelta; time < Math.Max(seconds, alpha > 0 ? PageEntrance.Duration : 0); time += Time.UnscaledDelta)
        {
            float share = Maths.Clamp01(time / seconds);
            m_group.Alpha = float.Lerp(from, alpha, alpha > 0 ? EaseUtilities.OutCubic(share) : EaseUtilities.InQuad(share));
            m_entrance.Show(alpha > 0 ? time : PageEntrance.Duration);
            yield return null;
        }
        m_group.Alpha = alpha;
        m_entrance.Show(PageEntrance.Duration);
        onComplete();
    }
}
