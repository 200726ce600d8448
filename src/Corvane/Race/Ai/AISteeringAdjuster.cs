/*
 * Fades a ControllerAI's steering proportion from a configured start value to an end value. Awake
 * registers for the running event, whose handler passes the controller on the same object to
 * Setup. Setup stores it before starting FadeIn, which sets one value per frame and finally
 * destroys the component.
 */
using System.Collections;
using Corvane.Data;

namespace Corvane.Race.Ai;

/// <summary>Lets a computer driver turn its wheel further and further in the first seconds after the start, and then removes itself.</summary>
public sealed class AISteeringAdjuster : Component
{
    private ControllerAI? m_controllerAI;

    public void Setup(ControllerAI controllerAI)
    {
        m_controllerAI = controllerAI;
        StartRoutine(FadeIn());
    }

    protected override void Awake() => QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);

    protected override void OnDestroy() => QXEventDispatch.UnregisterInterest(EventNames.OnEnterRunning, this);

    private void Event_OnEnterRunning() => Setup(GetComponent<ControllerAI>()!);

    private IEnumerator FadeIn()
    {
        ClientDataApi.RaceData race = GameDefinitionsLoader.RaceSettings.Settings;
        double start = Time.Now;
        while (Time.Now <= start + race.AiSteeringFadeInSecs)
        {
            // Two seconds into a four second fade the share is 0.5. A fade of zero seconds skips
            // the division and takes the end value at once.
            float share = race.AiSteeringFadeInSecs <= 0 ? 1 : (float)(Time.Now - start) / race.AiSteeringFadeInSecs;
            m_controllerAI!.SetSteeringProportion(Maths.Lerp(race.AiSteeringStartProportion, race.AiSteeringEndProportion, share));
            yield return null;
        }
        // The last pass of the loop may stop short of a full share, so the end value is set
        // outright.
        m_controllerAI!.SetSteeringProportion(race.AiSteeringEndProportion);
        Destroy(this);
    }
}
