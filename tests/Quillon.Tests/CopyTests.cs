/*
 * Copies a Row with Instantiate and checks that references from the template to itself lead to the
 * copy afterwards, while entries added or cleared later stay with one side. Each test fills the
 * template first, copies it, then changes the copy and looks at both.
 */
using Quillon.Collections;

namespace Quillon.Tests;

/// <summary>What a copied component has of its own, and what it shares with its template.</summary>
public sealed class CopyTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Row m_template = new SceneObject("row").AddComponent<Row>();

    /// <summary>
    /// Registered systems are static and outlive a test, so they are reset before each one.
    /// </summary>
    public CopyTests() => ProcessManager.ForceReset();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Tables_of_a_copy_lead_to_its_own_parts_and_find_their_keys()
    {
        m_template.ByName["Left"] = m_template;
        m_template.ByPart[m_template] = "self";
        Row copy = EngineObject.Instantiate(m_template);
        // The copied table must keep the comparer that ignores case, or "LEFT" would miss "Left".
        Assert.Same(copy, copy.ByName["LEFT"]);
        // The key itself becomes the copy, so the table has to file the entry anew under that
        // key's hash.
        Assert.Equal("self", copy.ByPart[copy]);
        copy.ByName.Clear();
        Assert.Same(m_template, m_template.ByName["left"]);
    }

    [Fact]
    public void Trees_and_views_of_a_copy_show_its_own_entries()
    {
        m_template.Tree.AddChild("leaf");
        m_template.Parts.Add(m_template);
        Row copy = EngineObject.Instantiate(m_template);
        copy.Tree.AddChild("second");
        copy.Parts.Add(copy);
        Assert.Same(copy.Tree, copy.Tree.FindChild(name => name == "leaf")!.Parent);
        Assert.Null(m_template.Tree.FindChild(name => name == "second"));
        // The first entry was the template and was redirected; the second was added to the copy,
        // and the view must show the copy's own list.
        Assert.Equal([copy, copy], copy.Parts.ReadOnlyCollection);
        Assert.Single(m_template.Parts.ReadOnlyCollection);
    }

    [Fact]
    public void A_copy_finds_a_system_that_comes_after_it()
    {
        // The reference is taken and copied while no Service is registered, so the copy has to
        // look it up when asked.
        m_template.Service = ProcessManager.GetSystemRef<Service>();
        Row copy = EngineObject.Instantiate(m_template);
        var service = new Service();
        ProcessManager.RegisterSystem(service);
        Assert.Same(service, copy.Service!.GetSafe());
    }

    private sealed class Service : ISystem;

    private sealed class Row : Component
    {
        public readonly SerializableDictionary<string, Row> ByName = new(StringComparer.OrdinalIgnoreCase);
        public readonly SerializableDictionary<Row, string> ByPart = [];
        public readonly NodeTree<string> Tree = new("root");
        public readonly ReadOnlyWrapper<Row> Parts = new();
        public SystemRef<Service>? Service;
    }
}
