using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets the dots of all texts that say that something loads run together.</summary>
public sealed class TextManager : ComponentSingleton<TextManager>
{
    private const float TimeStep = 0.5f;

    private static readonly string[] s_dots = ["", ".", "..", "...", "...."];

    public Bindable<string> LoadingDots { get; } = new("");

    protected override void OnEnable() => StartRoutine(Step());

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator Step()
    {
        var wait = new WaitForRealSeconds(TimeStep);
        for (int dots = 0; ; dots = (dots + 1) % s_dots.Length)
        {
            LoadingDots.Value = s_dots[dots];
            yield return wait;
        }
    }
}
