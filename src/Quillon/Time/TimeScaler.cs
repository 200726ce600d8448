using System.Collections;

namespace Quillon;

/// <summary>Owns the engine's time scale: four factors multiply into it, and nobody else writes it.</summary>
public sealed class TimeScaler : ComponentSingleton<TimeScaler>
{
    private static float s_gameScale = 1;
    private static float s_pauseScale = 1;
    private static float s_systemScale = 1;

    private float m_gamePlayScale = 1;
    private Routine? m_routine;

    /// <summary>The game's own factor.</summary>
    public static float Game
    {
        get => s_gameScale;
        set => Set(ref s_gameScale, value);
    }

    /// <summary>The factor for pauses.</summary>
    public static float Pause
    {
        get => s_pauseScale;
        set => Set(ref s_pauseScale, value);
    }

    /// <summary>The factor of the time categories, which <see cref="TimeManager"/> sets.</summary>
    public static float System
    {
        get => s_systemScale;
        set => Set(ref s_systemScale, value);
    }

    /// <summary>Whether time in the game stands still.</summary>
    public static bool IsTimePaused() => Engine.Time.Scale <= 0;

    /// <summary>Stops time in the game, from the end of this frame on.</summary>
    public static void FreezeGame() => SetGamePlay(0);

    /// <summary>Lets time in the game run on, from the end of this frame on.</summary>
    public static void UnfreezeGame() => SetGamePlay(1);

    /// <summary>Changes the speed of time along a curve over real seconds.</summary>
    public static void InitiateTimeChangeLerp(AnimationCurve? curve)
    {
        if (curve is not null && Instance is { } scaler)
        {
            scaler.StopRoutine(scaler.m_routine);
            scaler.m_routine = scaler.StartRoutine(scaler.ChangeAlong(curve));
        }
    }

    public void SetTimeScale() => Engine.Time.Scale = s_systemScale * s_gameScale * s_pauseScale * m_gamePlayScale;

    protected override void Start() => SetTimeScale();

    protected override void LateUpdate() => SetTimeScale();

    private static void Set(ref float factor, float value)
    {
        factor = value;
        Instance.OrNull()?.SetTimeScale();
    }

    private static void SetGamePlay(float factor)
    {
        if (Instance is { } scaler)
        {
            scaler.StopRoutine(scaler.m_routine);
            scaler.m_gamePlayScale = factor;
        }
    }

    private IEnumerator ChangeAlong(AnimationCurve curve)
    {
        for (float timer = 0; timer < curve.LastTime;)
        {
            timer += Engine.Time.UnscaledDelta;
            m_gamePlayScale = curve.Evaluate(timer);
            yield return null;
        }
    }
}
