namespace Quillon;

/// <summary>Hands every service its settings. Code may put others on top for a while.</summary>
public sealed class SystemConfiguration : ISystem
{
    private SystemConfiguration()
    {
    }

    /// <summary>The settings by the hash of their class's name.</summary>
    public StackableData StackableData { get; } = new();

    /// <summary>The settings of a class; without a content file one set of defaults serves everybody.</summary>
    public static T GetConfig<T>() where T : SystemConfigurationAsset, new() => Ensure().RetrieveFromConfigurableSettings<T>();

    /// <summary>Puts settings over those in force, until the layer that is returned is taken off <see cref="StackableData"/>.</summary>
    /// <param name="configuration">The settings.</param>
    /// <param name="crc">The hash of the name of the class that they stand for, if not of their own.</param>
    public static StackableDataHandle AddConfig(SystemConfigurationAsset configuration, int? crc = null) =>
        Ensure().StackableData.AddOverride(crc ?? IdOf(configuration.GetType()), configuration);

    private static int IdOf(Type type) => QXCRC32.GenerateInt(type.Name);

    private static SystemConfiguration Ensure()
    {
        if (ProcessManager.IsSystemNull<SystemConfiguration>())
        {
            var made = new SystemConfiguration();
            ProcessManager.RegisterSystem(made);
            made.InitialiseRuntimeConfiguration();
        }
        return ProcessManager.GetSystem<SystemConfiguration>()!;
    }

    private void InitialiseRuntimeConfiguration()
    {
        foreach (SystemConfigurationAsset? asset in Resources.Find<ActiveRuntimeConfiguration>(ActiveRuntimeConfiguration.FileName).OrNull()?.ActiveConfig.OrNull()?.Assets ?? [])
        {
            if (asset == null)
            {
                QXOutput.LogError("Null config asset in ActiveRuntimeConfiguration, please update or remove this entry.");
            }
            else
            {
                AddConfig(asset);
            }
        }
    }

    private T RetrieveFromConfigurableSettings<T>() where T : SystemConfigurationAsset, new()
    {
        int id = IdOf(typeof(T));
        if (!StackableData.TryGet(id, out SystemConfigurationAsset? found))
        {
            found = new T();
            AddConfig(found, id);
        }
        return (T)found!;
    }
}
