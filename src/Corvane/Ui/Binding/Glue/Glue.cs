using Quillon.Objects;

namespace Corvane.Ui.Binding;

/// <summary>
/// Runs a glue graph: values that views publish lead through calculations to controls, as a document of <c>content/glue</c> says. One document serves many
/// objects; each tells which of its own parts the document means.
/// </summary>
public sealed class Glue : Component, IAfterLoad
{
    private readonly EngineObjectWithGuid[] m_glueReferences = [];

    /// <summary>The name of the document. Copies of the component would copy the document itself.</summary>
    private readonly string m_glueData = "";
    private GlueRuntime m_runtime = null!;

    public GlueRuntime Runtime => m_runtime;

    /// <summary>Scene files are refused whose parts do not fit the document.</summary>
    void IAfterLoad.OnAfterLoad()
    {
        var errors = new List<string>();
        Build(errors);
        if (errors.Count > 0)
        {
            throw new FormatException(errors[0]);
        }
    }

    protected override void Awake() => m_runtime = Build(errors: null);

    protected override void OnEnable() => m_runtime.Enable();

    protected override void OnDisable() => m_runtime.Disable();

    private GlueRuntime Build(List<string>? errors)
    {
        var runtime = new GlueRuntime(m_glueReferences.ToDictionary(reference => reference.Guid, reference => reference.Object!));
        GlueClassFactory.Construct(runtime, GlueData.Find(m_glueData).JSONGlue, errors);
        return runtime;
    }
}
