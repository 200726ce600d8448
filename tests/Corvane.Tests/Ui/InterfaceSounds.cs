using System.Reflection;
using Corvane.Ui.Framework;

namespace Corvane.Tests;

/// <summary>An ear for the short sounds of the menus.</summary>
public static class InterfaceSounds
{
    /// <summary>The names of those that begin in the next frames, in their order; of several in one frame the last.</summary>
    public static List<string> During(int frames, Action<int> runFrames)
    {
        AudioSource source = Read<AudioSource>(UISoundEffectManager.Instance!, "m_audioSource");
        List<string> heard = [];
        for (; frames > 0; frames--)
        {
            long before = Read<long>(source, "m_lastShotFrame");
            runFrames(1);
            if (Read<long>(source, "m_lastShotFrame") != before)
            {
                heard.Add(Read<AudioClip>(source, "m_lastShot").Name);
            }
        }
        return heard;
    }

    private static T Read<T>(object owner, string field) => (T)owner.GetType().GetField(field, BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(owner)!;
}
