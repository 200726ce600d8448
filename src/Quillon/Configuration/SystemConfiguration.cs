namespace Quillon;

/// <summary>Settings of one service, held by a content file or made with the defaults of its class.</summary>
public abstract class SystemConfigurationAsset : DataAsset;

/// <summary>Names the settings that are in force.</summary>
public sealed class ActiveRuntimeConfiguration : SingleDataAsset
{
    private readonly string[] m_configurationAssets = [];

    /// <summary>The names of the assets, the later ones over the earlier.</summary>
    public IReadOnlyList<string> Assets => m_configurationAssets;
}

/// <summary>Hands every service its settings. Code may put others on top for a while.</summary>
public sealed class SystemConfiguration : ISystem
{
    private SystemConfiguration()
    {
    }

    /// <summary>The settings by the hash of their class's name.</summary>
    public StackableData StackableData { get; } = new();

    /// <summary>The settings of a class; without a content file one set of defaults serves everybody.</summary>
    public static T GetConfig<T>() where T : SystemConfigurationAsset, new()
    {
        SystemConfiguration system = Ensure();
        int id = IdOf(typeof(T));
        if (!system.StackableData.TryGet(id, out SystemConfigurationAsset? found))
        {
            found = new T();
            system.StackableData.AddOverride(id, found);
        }
        return (T)found!;
    }

    /// <summary>Puts settings over those in force, until the layer that is returned is taken off <see cref="StackableData"/>.</summary>
    public static StackableDataHandle AddConfig(SystemConfigurationAsset configuration) => Ensure().StackableData.AddOverride(IdOf(configuration.GetType()), configuration);

    private static int IdOf(Type type) => QXCRC32.GenerateInt(type.Name);

    private static SystemConfiguration Ensure()
    {
        if (ProcessManager.GetSystemSafe<SystemConfiguration>() is { } known)
        {
            return known;
        }
        var made = new SystemConfiguration();
        ProcessManager.RegisterSystem(made);
        foreach (string name in Resources.Find<ActiveRuntimeConfiguration>(nameof(ActiveRuntimeConfiguration))?.Assets ?? [])
        {
            if (Resources.Load<SystemConfigurationAsset>(name) is { } asset)
            {
                AddConfig(asset);
            }
        }
        return made;
    }
}
