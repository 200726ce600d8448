using Corvane.Meta.Roster;

namespace Corvane.Screens.Garage;

/// <summary>Keeps the team that the player races with in a view, whoever changes it.</summary>
public sealed class ViewActiveLoadout : Component
{
    private readonly ViewCharacterLoadout m_team = null!;

    protected override void OnEnable()
    {
        CharactersManager.OnCachedLoadoutUpdated += OnCachedLoadoutUpdated;
        OnCachedLoadoutUpdated();
    }

    protected override void OnDisable()
    {
        CharactersManager.OnCachedLoadoutUpdated -= OnCachedLoadoutUpdated;
        m_team.Shutdown();
    }

    private void OnCachedLoadoutUpdated() => m_team.Refresh(new ViewCharacterLoadoutParameters(CharactersManager.Instance!.GetActiveCachedCharacterSlots()));
}
