namespace Corvane.Ui.Binding;

/// <summary>The elements of one graph, and the objects that its document names by their identifiers.</summary>
public sealed class GlueRuntime(IReadOnlyDictionary<Guid, EngineObject> engineObjectLookup)
{
    private readonly List<IGlueSource> m_glueSources = [];
    private readonly List<IGlueNode> m_glueNodes = [];
    private readonly List<IGlueTarget> m_glueTargets = [];

    public IReadOnlyList<IGlueNode> Nodes => m_glueNodes;

    private IEnumerable<IGlueElement> Elements => [.. m_glueSources, .. m_glueNodes, .. m_glueTargets];

    public void AddSource(IGlueSource source) => m_glueSources.Add(source);

    public void AddNode(IGlueNode node) => m_glueNodes.Add(node);

    public void AddTarget(IGlueTarget target) => m_glueTargets.Add(target);

    /// <summary>Follows the game from now on, and brings all targets up to date.</summary>
    public void Enable()
    {
        foreach (IGlueElement element in Elements)
        {
            GlueUtils.Try(element, static one => one.Enable());
        }
        foreach (IGlueTarget target in m_glueSources.SelectMany(source => source.Outputs))
        {
            GlueUtils.Try(target, static one => one.Refresh());
        }
    }

    public void Disable()
    {
        foreach (IGlueElement element in Elements)
        {
            element.Disable();
        }
    }

    /// <summary>The object of an identifier. The identifier of zeros stands for none where there may be none.</summary>
    public EngineObject? GetEngineObject(Guid guid, bool mustExist) =>
        guid == Guid.Empty && !mustExist ? null
        : engineObjectLookup.GetValueOrDefault(guid).OrNull() ?? throw new KeyNotFoundException($"Referencing a missing Engine Object for Guid: {guid}");

    /// <summary>The object that an element's arguments name, or none.</summary>
    internal T? GetReference<T>(string jsonCtorArgs) where T : EngineObject =>
        (T?)GetEngineObject(Guid.Parse(JSONSerializer.Decode<JSONObjectReference>(jsonCtorArgs)?.ObjectGuid ?? ""), mustExist: false);
}
