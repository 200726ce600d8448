using Corvane.Race.Simulation;
using Corvane.Race.Simulation.EventModes;

namespace Corvane.Race.Presentation;

/// <summary>In a race with a goal of its own, shows how far the player has come: machines broken, or things collected.</summary>
public sealed class EventGoalView : Component
{
    private readonly SceneObject m_shown = null!;
    private readonly Text m_count = null!;
    private readonly Image m_icon = null!;
    private readonly Sprite m_breakIcon = null!;
    private readonly Sprite m_collectIcon = null!;
    private readonly Pop m_pop = null!;

    protected override void Awake()
    {
        m_shown.SetActive(false);
        QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_CharacterLoadingComplete()
    {
        if (RaceCharactersManager.Instance!.Player.OrNull() is not { } player)
        {
            return;
        }
        if (player.TryGetModifierEvent(out GrimbotBlastLeaderEvent? blast))
        {
            blast.OnBuildUpUpdate += Show;
            Begin(m_breakIcon, blast.TargetBuildUp);
        }
        else if (player.TryGetModifierEvent(out CollectablesLeaderEvent? collecting))
        {
            collecting.OnCollected += Show;
            Begin(m_collectIcon, collecting.Configuration.ContentCount);
        }
    }

    private void Begin(Sprite icon, int goal)
    {
        m_icon.Sprite = icon;
        m_shown.SetActive(true);
        Show(0, goal);
    }

    private void Show(int count, int goal)
    {
        m_count.Content = $"{count}/{goal}";
        m_pop.Play();
    }
}
