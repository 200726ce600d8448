using System.Collections;

namespace Engine.Tests;

/// <summary>Notes every call of the engine in one list that all of its kind share.</summary>
internal class Noisy : Component
{
    public static List<string> Events { get; } = [];

    /// <summary>Also notes how a routine goes through the waits of a frame.</summary>
    public bool RunRoutine { get; set; }

    public Action? Started { get; set; }

    public Action? Destroyed { get; set; }

    protected override void Awake() => Say("Awake");

    protected override void OnEnable() => Say("OnEnable");

    protected override void Start()
    {
        Say("Start");
        Started?.Invoke();
        if (RunRoutine)
        {
            StartRoutine(Steps());
        }
    }

    protected override void FixedUpdate() => Say("FixedUpdate");

    protected override void Update() => Say("Update");

    protected override void LateUpdate() => Say("LateUpdate");

    protected override void OnDisable() => Say("OnDisable");

    protected override void OnDestroy()
    {
        Say("OnDestroy");
        Destroyed?.Invoke();
    }

    protected override void OnApplicationQuit() => Say("OnApplicationQuit");

    private void Say(string what) => Events.Add($"{Name}.{what}");

    private IEnumerator Steps()
    {
        Say("routine");
        yield return new WaitForFixedUpdate();
        Say("fixed");
        yield return new WaitForEndOfFrame();
        Say("end");
        yield return null;
        Say("next");
    }
}

/// <summary>The same, behind the others in each step of a frame.</summary>
[ExecutionOrder(10)]
internal sealed class NoisyLate : Noisy;
