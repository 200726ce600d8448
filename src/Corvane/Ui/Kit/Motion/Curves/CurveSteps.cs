using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>The steps by which everything in the interface follows a curve, a fade or a way.</summary>
internal static class CurveSteps
{
    /// <summary>Shows a place on the way in each frame, the first one at once. The end is told a frame after the last place was shown.</summary>
    /// <param name="length">The seconds that the way takes.</param>
    /// <param name="show">Takes the seconds from the start of the curve; they run down on the way back.</param>
    /// <param name="finish">Comes at the end, unless the routine is stopped before.</param>
    /// <param name="isBackwards">Whether the way leads from the curve's end to its start.</param>
    /// <param name="isGameTime">Whether the way stands still while the game does.</param>
    public static IEnumerator Run(float length, Action<float> show, Action? finish = null, bool isBackwards = false, bool isGameTime = false)
    {
        float time = 0;
        do
        {
            time = Math.Min(time + Step(isGameTime), length);
            show(isBackwards ? length - time : time);
            yield return null;
        }
        while (time < length);
        finish?.Invoke();
    }

    /// <summary>The same for ways that are told in shares, from 0 to 1; one that takes no time is at its end at once.</summary>
    public static IEnumerator Glide(float seconds, Action<float> show, Action? finish = null, bool isBackwards = false, bool isGameTime = false) =>
        Run(Math.Max(seconds, 0), time => show(seconds > 0 ? time / seconds : isBackwards ? 0 : 1), finish, isBackwards, isGameTime);

    /// <summary>The same along the curve that the interface's style has for it, as soon as there is a style.</summary>
    public static IEnumerator Run(Func<QXUIEffectManager, AnimationCurve> choose, Action<float> show, Action finish, bool isBackwards, bool isGameTime = false)
    {
        yield return QXUIEffectManager.WaitOnInstance();
        AnimationCurve curve = choose(QXUIEffectManager.Instance!);
        yield return Run(curve.LastTime, time => show(curve.Evaluate(time)), finish, isBackwards, isGameTime);
    }

    /// <summary>Shows shares of a round, from 0 to 1 and again from 0, until it is no longer wanted; the round under way is finished first.</summary>
    public static IEnumerator Repeat(Func<float> seconds, Action<float> show, Func<bool> isWanted, bool isGameTime = false)
    {
        do
        {
            float length = Math.Max(seconds(), 0.001f);
            for (float time = 0; time <= length; time += Step(isGameTime))
            {
                show(time / length);
                yield return null;
            }
        }
        while (isWanted());
    }

    public static float Step(bool isGameTime) => isGameTime ? Time.Delta : Time.UnscaledDelta;
}
