namespace Engine;

/// <summary>The ears: sounds with a place are heard from here. The one enabled last counts.</summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> s_listeners = [];

    /// <summary>Stops all sounds that do not ask to go on, until it is cleared.</summary>
    public static bool Paused { get; set; }

    internal static AudioListener? Current => s_listeners.Count > 0 ? s_listeners[^1] : null;

    internal static void Reset()
    {
        s_listeners.Clear();
        Paused = false;
    }

    protected internal override void OnEnable() => s_listeners.Add(this);

    protected internal override void OnDisable() => s_listeners.Remove(this);
}
