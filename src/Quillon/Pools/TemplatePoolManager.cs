using System.Globalization;
using System.Text;

namespace Quillon;

/// <summary>Knows every pool by its type. F8 makes it write down how full they are, for whoever shows that.</summary>
public sealed class TemplatePoolManager : Component, ISystem
{
    private readonly Dictionary<TemplatePoolType, ITemplatePool> m_templatePools = [];

    /// <summary>Whether <see cref="Info"/> is written.</summary>
    public bool GUIEnabled { get; set; }

    /// <summary>A line for each pool, as of this frame.</summary>
    public string Info { get; private set; } = "";

    /// <summary>Makes a pool the one for its type.</summary>
    public void RegisterPool(ITemplatePool pool) => m_templatePools[pool.ObjectPoolType!] = pool;

    /// <summary>Forgets a pool, unless another one has taken its place.</summary>
    public void UnregisterPool(ITemplatePool pool)
    {
        if (ReferenceEquals(GetPoolByType(pool.ObjectPoolType!), pool))
        {
            m_templatePools.Remove(pool.ObjectPoolType!);
        }
    }

    public ITemplatePool? GetPoolByType(TemplatePoolType type) => m_templatePools.GetValueOrDefault(type);

    protected override void Awake() => ProcessManager.RegisterSystem(this);

    protected override void OnDestroy() => ProcessManager.UnregisterSystem(this);

    protected override void Update()
    {
        GUIEnabled ^= Input.GetKeyDown(KeyCode.F8);
        Info = GUIEnabled ? Describe() : "";
    }

    private string Describe()
    {
        var text = new StringBuilder();
        foreach ((TemplatePoolType type, ITemplatePool pool) in m_templatePools)
        {
            int percentage = pool.MaxObjects > 0 ? (int)(pool.UsedObjects * 100f / pool.MaxObjects) : 0;
            text.Append(CultureInfo.InvariantCulture, $"{type.Name} - {pool.Name} - {pool.UsedObjects}/{pool.MaxObjects} - {percentage}% - MaxUsed {pool.MaxUsedObjects} {(pool.HasOverflowed ? "[Overflowed]" : "")}\n");
        }
        return text.ToString();
    }
}
