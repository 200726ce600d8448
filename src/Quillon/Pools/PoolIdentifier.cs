namespace Quillon;

/// <summary>A pool of an <see cref="nwTemplatePool"/>: who uses it often looks it up once.</summary>
public sealed class PoolIdentifier
{
    internal PoolIdentifier(PoolProperties properties) => Properties = properties;

    internal PoolProperties Properties { get; }

    /// <summary>All instances, in the order in which they were made.</summary>
    internal List<Instance> Instances { get; } = [];

    internal bool IsInitialised { get; set; }

    /// <summary>One of the copies. Its turn counts up whenever it goes out or comes back, so that a delay knows whether it still counts.</summary>
    internal sealed class Instance(SceneObject sceneObject)
    {
        public SceneObject SceneObject => sceneObject;

        public bool IsSpawned { get; set; }

        public long Turn { get; set; }
    }
}
