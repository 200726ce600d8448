using Corvane.Input.Bindings;
using Corvane.Input.Mapping;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Tutorial;

/// <summary>What the player sees of a lesson: a driver who says something, a page that goes dark around one control, and the way out.</summary>
public sealed class LessonView : Component
{
    private readonly CanvasGroup m_group = null!;
    private readonly RectTransform m_helperText = null!;
    private readonly Image m_inputBlocker = null!;
    private readonly MatchElementTransform m_highlighter = null!;
    private readonly Skew m_highlighterSkew = null!;
    private readonly SceneObject m_darkness = null!;
    private readonly MatchElementTransform m_buttonOverlay = null!;
    private readonly MatchElementTransform m_howToFire = null!;
    private readonly RectTransform m_howToFireText = null!;
    private readonly RectTransform m_howToFireHand = null!;
    private readonly QXButton m_continueButton = null!;
    private readonly QXButton m_skipButton = null!;
    private readonly QXButton m_skipButtonTouch = null!;
    private readonly List<SceneObject> m_buttonOverlays = [];
    private Colour m_screenDarkeningColour;
    private bool m_canSkip;
    private bool m_isLit;
    private bool m_isDark;

    /// <summary>What the driver says; empty while nobody says anything.</summary>
    public Bindable<string> FTUEText { get; } = new("");

    /// <summary>The face beside the text.</summary>
    public Bindable<Sprite?> Face { get; } = new();

    /// <summary>Short texts need no plate of their own.</summary>
    public Bindable<bool> IsSimple { get; } = new();

    public void Reset()
    {
        HideText();
        Unlight();
        Dim(false);
        ShowHowToFire(null);
        ShowContinue(false);
        ShowSkip(false);
        ShowSkipTouch(false);
    }

    /// <summary>Takes everything from the player's eyes for a while, or gives it back.</summary>
    public void SetShown(bool shown)
    {
        m_group.Alpha = shown ? 1 : 0;
        m_group.BlocksRaycasts = m_group.Interactable = shown;
    }

    public void Say(string text, FTUETextPosition position, FTUECharacter speaker)
    {
        FTUEText.Value = text;
        Face.Value = speaker == FTUECharacter.None ? null : DriverPortraits.GetFace(Enum.Parse<Characters>(speaker.GetString()));
        IsSimple.Value = position == FTUETextPosition.Simple;
        if (PlaceOf(position) is { } place)
        {
            m_helperText.AnchorMin = m_helperText.AnchorMin with { Y = place.Y };
            m_helperText.AnchorMax = m_helperText.AnchorMax with { Y = place.Y };
            m_helperText.Pivot = m_helperText.Pivot with { Y = place.Pivot };
        }
        m_helperText.SceneObject.SetActive(false);                          // each text comes in anew
        m_helperText.SceneObject.SetActive(true);
        ShowSkip(m_canSkip);
    }

    public void HideText()
    {
        FTUEText.Value = "";
        m_helperText.SceneObject.SetActive(false);
        ShowSkip(m_canSkip);
    }

    /// <summary>Darkens the page and keeps presses from it, or ends that.</summary>
    public void Dim(bool isDark)
    {
        m_isDark = isDark;
        Block(isDark);
    }

    /// <summary>Keeps presses from the page, or lets them through.</summary>
    public void Block(bool isBlocked)
    {
        m_inputBlocker.SceneObject.SetActive(isBlocked);
        ShowDarkness();
    }

    /// <summary>Surrounds a control with light, wherever it moves.</summary>
    public void LightUp(SceneObject element, bool isSkewed)
    {
        m_highlighter.Element = element;
        m_highlighterSkew.Enabled = isSkewed;
        m_isLit = true;
        ShowDarkness();
    }

    /// <summary>Ends that, and takes away all that lies over controls.</summary>
    public void Unlight()
    {
        m_isLit = false;
        m_buttonOverlays.ForEach(Destroy);
        m_buttonOverlays.Clear();
        ShowDarkness();
    }

    /// <summary>Lays a button over a control that takes presses in its place.</summary>
    public QXButton Cover(SceneObject element, Action onPress)
    {
        MatchElementTransform cover = Instantiate(m_buttonOverlay, Transform);
        cover.Element = element;
        cover.SceneObject.SetActive(true);
        m_buttonOverlays.Add(cover.SceneObject);
        QXButton button = cover.GetComponent<QXButton>()!;
        button.OnClick.AddListener(onPress);
        return button;
    }

    /// <summary>Says beside the power-up button what fires: towards the middle of the screen, whichever edge the button is at.</summary>
    /// <param name="button">The button; null when nothing is to be said.</param>
    public void ShowHowToFire(SceneObject? button)
    {
        m_howToFire.Element = button;
        if (button.OrNull()?.Transform is RectTransform place)
        {
            bool isLeft = place.ScreenRect.Centre.X < Screen.Width / 2;
            PutAt(m_howToFireText, isLeft ? 0 : 1);
            m_howToFireText.Pivot = m_howToFireText.AnchorMin with { Y = 1 };
            PutAt(m_howToFireHand, isLeft ? 1 : 0);
            m_howToFireHand.AnchoredPosition = m_howToFireHand.AnchoredPosition with { X = Math.Abs(m_howToFireHand.AnchoredPosition.X) * (isLeft ? 1 : -1) };
            m_howToFireHand.LocalScale = new Vector3(isLeft ? -1 : 1, 1, 1);
        }
        m_howToFire.SceneObject.SetActive(button != null);
    }

    public void ShowContinue(bool shown)
    {
        m_continueButton.SceneObject.SetActive(shown);
        if (shown)
        {
            QXSelectableController.Instance?.SelectThis(m_continueButton);
        }
    }

    /// <summary>Offers the way out of the tutorial beside what is said.</summary>
    public void ShowSkip(bool canSkip)
    {
        m_canSkip = canSkip;
        m_skipButton.SceneObject.SetActive(canSkip && m_helperText.SceneObject.ActiveSelf);
    }

    public void ShowSkipTouch(bool shown) => m_skipButtonTouch.SceneObject.SetActive(shown);

    public void Action_Continue() => FTUEManager.Instance?.FireFTUEAction("FTUEButtonPressed");

    protected override void Awake() => m_screenDarkeningColour = m_inputBlocker.Colour;

    protected override void OnEnable() => ControlMapping.Subscribe(GameInput.Reset, OnSkip, InputTrigger.Down);

    protected override void OnDisable() => ControlMapping.Unsubscribe(GameInput.Reset, OnSkip);

    private static void PutAt(RectTransform part, float side) => (part.AnchorMin, part.AnchorMax) = (part.AnchorMin with { X = side }, part.AnchorMax with { X = side });

    private static (float Y, float Pivot)? PlaceOf(FTUETextPosition position) => position switch
    {
        FTUETextPosition.Top => (0.85f, 1),
        FTUETextPosition.Middle => (0.5f, 0.5f),
        FTUETextPosition.Bottom => (0.3f, 0),
        _ => null,
    };

    private void ShowDarkness()
    {
        m_highlighter.SceneObject.SetActive(m_isLit);
        m_darkness.SetActive(m_isLit && m_isDark);
        m_inputBlocker.Colour = m_isDark && !m_isLit ? m_screenDarkeningColour : m_screenDarkeningColour.WithAlpha(0);
    }

    /// <summary>The way out is never selected: the button that fires would press it. Nor is it on a shoulder of the gamepad, with which many drift.</summary>
    private void OnSkip(float value)
    {
        if (m_group.Interactable && m_skipButton.SceneObject.ActiveInHierarchy && RaceKeys.ArePressed(GameInput.Reset))
        {
            m_skipButton.Press();
        }
    }
}
