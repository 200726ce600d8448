namespace Corvane.Race.Presentation;

/// <summary>Slides a line of text in, and out again after some seconds.</summary>
public sealed class InfoBar : ComponentSingleton<InfoBar>
{
    private readonly float m_infoBarDisplayTime = 5;
    private readonly Text m_missionNameText = null!;
    private readonly ClipPlayer m_player = null!;
    private readonly AnimationClip m_infoBarOnAnim = null!;
    private readonly AnimationClip m_infoBarOffAnim = null!;
    private float m_timer;

    public bool IsShown => m_timer > 0;

    public void ShowMissionInfoBar(string name)
    {
        m_timer = m_infoBarDisplayTime;
        m_missionNameText.Content = name;
        m_player.Play(m_infoBarOnAnim.Name);
    }

    public void HideMissionInfoBar()
    {
        m_timer = 0;
        m_player.Play(m_infoBarOffAnim.Name);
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
