namespace Engine;

/// <summary>Places in a frame, in their order, where other parts of the engine take their turn.</summary>
public enum FrameStep
{
    /// <summary>Window and device events arrive.</summary>
    Devices,

    /// <summary>Pointer, key and navigation events reach the interface.</summary>
    Events,

    /// <summary>Clip players, animators and timelines move on.</summary>
    Animation,

    /// <summary>The interface is laid out and its meshes are rebuilt.</summary>
    Layout,

    /// <summary>The picture is drawn.</summary>
    Draw,
}
