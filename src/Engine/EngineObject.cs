namespace Engine;

/// <summary>What can be destroyed: scene objects, components and assets. Once destroyed it compares equal to null.</summary>
public abstract class EngineObject
{
    private static int s_lastInstanceId;

    public virtual string Name { get; set; } = "";

    /// <summary>A number that no other object of this run has.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref s_lastInstanceId);

    internal bool IsDestroyed { get; private set; }

    /// <summary>Tells whether a reference, also one held as an interface, leads to something that is not destroyed.</summary>
    public static bool IsAlive(object? o) => o is EngineObject engineObject ? !engineObject.IsDestroyed : o is not null;

    /// <summary>Destroys the object, or the component alone, at the end of the frame; until then it stays usable.</summary>
    public static void Destroy(EngineObject? o)
    {
        if (IsAlive(o))
        {
            World.DestroyLater(o!);
        }
    }

    /// <summary>Destroys the object, or the component alone, before the call returns.</summary>
    public static void DestroyImmediate(EngineObject? o)
    {
        if (IsAlive(o))
        {
            o!.DestroyNow();
        }
    }

    /// <summary>Copies a scene object, the one that holds a component, or an asset.</summary>
    public static T Instantiate<T>(T template, Transform? parent = null, bool keepWorld = false) where T : EngineObject =>
        Copier.Copy(template, parent, keepWorld);

    /// <summary>Copies a scene object, or the one that holds a component, and puts the copy at a place in the world.</summary>
    public static T Instantiate<T>(T template, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject =>
        Copier.Copy(template, parent, position, rotation);

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || (!IsAlive(a) && !IsAlive(b));

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public override int GetHashCode() => InstanceId;

    public override string ToString() => $"{Name} ({GetType().Name})";

    internal virtual void DestroyNow() => MarkDestroyed();

    internal void MarkDestroyed() => IsDestroyed = true;
}
