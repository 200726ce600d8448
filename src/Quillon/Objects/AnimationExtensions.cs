using System.Collections;

namespace Quillon.Objects;

/// <summary>What clip players lack.</summary>
public static class AnimationExtensions
{
    /// <summary>Stops a clip that is playing; with a length in seconds it fades out first, and the handle is that of the fading.</summary>
    public static void Stop(this ClipPlayer? player, string animationName, float fadeLength, ref Routine? routine)
    {
        routine = null;
        if (player == null || !player.IsPlayingClip(animationName))
        {
            return;
        }
        if (fadeLength > 0 && player[animationName].Weight > 0)
        {
            player[animationName].Fade(0, fadeLength);
            routine = RoutineUtils.RunRoutine(player.WaitUntilBlendIsFinished(animationName));
        }
        else
        {
            player.Stop(animationName);
        }
    }

    /// <summary>Steps that wait until nothing is seen of a clip any more, and then stop it.</summary>
    public static IEnumerator WaitUntilBlendIsFinished(this ClipPlayer player, string animationName)
    {
        while (player != null && player.IsPlayingClip(animationName) && player[animationName].Weight > 0)
        {
            yield return null;
        }
        player.OrNull()?.Stop(animationName);
    }
}
