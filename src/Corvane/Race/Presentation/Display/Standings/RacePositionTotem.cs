using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Lists all racers in the order of the race.</summary>
public sealed class RacePositionTotem : Component
{
    private readonly string m_totemPositionTemplate = "race_order_row";
    private readonly float m_refreshInterval = 0.25f;
    private readonly float m_rowHeight = 68;
    private readonly List<ViewTotemPosition> m_totemPositionViews = [];

    protected override void Awake() => QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>Whoever is alone has no order.</summary>
    private void Event_CharacterLoadingComplete()
    {
        if (!IsActiveAndEnabled)
        {
            return;
        }
        SceneObject template = Resources.Load<SceneObject>(m_totemPositionTemplate)!;
        foreach (Character character in RaceCharactersManager.Instance!.Characters)
        {
            if (character.SessionPlayer is { IsParticipant: true })
            {
                ViewTotemPosition view = Instantiate(template, Transform).GetComponent<ViewTotemPosition>()!;
                view.Setup(character);
                m_totemPositionViews.Add(view);
            }
        }
        StartRoutine(Refresh());
    }

    private IEnumerator Refresh()
    {
        var wait = new WaitForSeconds(m_refreshInterval);
        while (true)
        {
            foreach (ViewTotemPosition view in m_totemPositionViews)
            {
                view.UpdatePosition(m_rowHeight);
            }
            yield return wait;
        }
    }
}
