namespace Quillon;

/// <summary>What holds before content files can be read. A game may derive from it to change that.</summary>
public class ConditionalOutputPreInitialiseSettings
{
    public virtual bool DefaultLogState => true;

    public virtual ConditionalOutputSettings.UnhandledLogBehaviour PreInitialiseLogBehaviour => ConditionalOutputSettings.UnhandledLogBehaviour.ForceLog;

    public virtual List<ConditionalOutputSettings.LogStateOverride> DefaultLogStateOverrides => [];

    public ConditionalOutputSettings CreateConditionalOutputSettings() => new(DefaultLogState, PreInitialiseLogBehaviour, DefaultLogStateOverrides);
}
