using System.Collections;
using Corvane.Race.Net;

namespace Corvane.Race.Presentation;

/// <summary>Gives the player rings back one by one, for power-ups that win them from a rival. What it still owes is paid once it is switched on again.</summary>
public sealed class WhirlwindEffect : Component
{
    private readonly float m_minimumEffectDuration = 1;
    private readonly float m_delayBetweenRings = 0.2f;
    private readonly EngineEvent m_onWhirlwindStart = new();
    private readonly EngineEvent m_onWhirlwindEnd = new();
    private Routine? m_whirl;
    private int m_ringsToAdd;

    public void ActivateWhirlwind(int rings)
    {
        if (!SceneObject.ActiveInHierarchy)
        {
            Give(rings);
            return;
        }
        m_ringsToAdd += rings;
        Begin();
    }

    protected override void OnEnable()
    {
        if (m_ringsToAdd > 0)
        {
            Begin();
        }
    }

    protected override void OnDisable() => StopRoutine(m_whirl);

    private static void Give(int rings) => RaceScene.Session.CurrentRunData.AddRings(rings);

    private void Begin()
    {
        if (m_whirl is null or { IsDone: true })
        {
            m_whirl = StartRoutine(Whirl());
        }
    }

    private IEnumerator Whirl()
    {
        m_onWhirlwindStart.Invoke();
        var wait = new WaitForSeconds(m_delayBetweenRings);
        double end = Time.Now + m_minimumEffectDuration;
        yield return wait;
        while (m_ringsToAdd > 0 || Time.Now < end)
        {
            if (m_ringsToAdd > 0)
            {
                m_ringsToAdd--;
                Give(1);
            }
            yield return wait;
        }
        m_onWhirlwindEnd.Invoke();
    }
}
