using Corvane.Ui.Feedback;

namespace Corvane.Race.Presentation;

/// <summary>Slides a line of text in, and out again after some seconds.</summary>
public sealed class InfoBar : ComponentSingleton<InfoBar>
{
    private readonly float m_infoBarDisplayTime = 5;
    private readonly Text m_missionNameText = null!;
    private readonly ClipPlayer m_player = null!;
    private readonly AnimationClip m_infoBarOnAnim = null!;
    private readonly AnimationClip m_infoBarOffAnim = null!;
    private readonly float m_heightWhileDriving;

    /// <summary>Holds the text while one drives: it waits there until the countdown after a break has gone, which would cover it.</summary>
    private readonly RectTransform m_announcements = null!;

    /// <summary>While one drives, the text stands where the second of them would.</summary>
    private readonly FeedbackMessageDisplayWidget m_toasts = null!;
    private Transform? m_parentBeforeStart;
    private float m_heightBeforeStart;
    private float m_timer;

    public bool IsShown => m_timer > 0;

    private RectTransform Place => (RectTransform)Transform;

    public void ShowMissionInfoBar(string name)
    {
        m_timer = m_infoBarDisplayTime;
        m_missionNameText.Content = name;
        // below the countdown's figures it would hide the road's far end from drivers
        m_toasts.HasRoomForOneOnly = RaceScene.Session is { IsRunning: true };
        Place.SetParent(m_toasts.HasRoomForOneOnly ? m_announcements : m_parentBeforeStart, keepWorld: false);
        Place.AnchoredPosition = Place.AnchoredPosition with { Y = m_toasts.HasRoomForOneOnly ? m_heightWhileDriving : m_heightBeforeStart };
        m_player.Play(m_infoBarOnAnim.Name);
    }

    public void HideMissionInfoBar()
    {
        m_timer = 0;
        m_player.Play(m_infoBarOffAnim.Name);
        After(m_infoBarOffAnim.Length, this, static bar => bar.m_toasts.HasRoomForOneOnly &= bar.IsShown);
    }

    protected override void Awake()
    {
        base.Awake();
        (m_parentBeforeStart, m_heightBeforeStart) = (Place.Parent, Place.AnchoredPosition.Y);
    }

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.ShowEventCompleted, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        if (m_timer > 0 && (m_timer -= Time.Delta) <= 0)
        {
            HideMissionInfoBar();
        }
    }

    private void Event_ShowEventCompleted(string displayText) => ShowMissionInfoBar(displayText);
}
