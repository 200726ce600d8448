using System.Numerics;

namespace Quillon.Tests;

public sealed class TemplatePoolTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();
    private readonly TemplatePoolType m_type = new() { Name = "balls" };
    private readonly Ball m_template = new SceneObject("ball").AddComponent<Ball>();

    public TemplatePoolTests() => ProcessManager.ForceReset();

    public void Dispose()
    {
        m_host.Dispose();
        m_heard.Dispose();
    }

    [Fact]
    public void Instances_rest_at_the_end_of_the_frame()
    {
        BallPool pool = MakePool(2, grows: false);
        PooledTemplate<Ball> first = Spawn(pool), second = Spawn(pool);
        Assert.Equal(new PooledTemplate<Ball>(0, null), Spawn(pool));
        pool.DespawnInstance(second);
        pool.DespawnInstance(second);
        pool.DespawnInstance(default(PooledTemplate<Ball>));
        Assert.True(second.Instance!.SceneObject.ActiveInHierarchy);
        Assert.Equal(second, Spawn(pool));
        pool.DespawnInstance((PooledTemplate)first);
        m_host.RunFrame(0.1);
        Assert.False(first.Instance!.SceneObject.ActiveInHierarchy);
        Assert.Equal((1, 1, 2), (pool.FreeObjects, pool.UsedObjects, pool.MaxUsedObjects));
    }

    [Fact]
    public void Fifty_instances_share_an_object()
    {
        BallPool pool = MakePool(150, grows: true);
        for (int i = 0; i < 150; i++)
        {
            Spawn(pool);
        }
        Assert.Equal(3, pool.ActiveObjects.Transform.Children.Count);
        Assert.Equal(150, Spawn(pool).Index);
        Assert.Equal(4, pool.ActiveObjects.Transform.Children.Count);
    }

    [Fact]
    public void The_manager_knows_the_newest_pool_of_a_type()
    {
        BallPool first = MakePool(40, grows: false);
        TemplatePoolManager manager = new SceneObject("manager").AddComponent<TemplatePoolManager>();
        Assert.Same(first, manager.GetPoolByType(m_type));
        BallPool second = MakePool(40, grows: false);
        for (int i = 0; i < 12; i++)
        {
            Spawn(second);
        }
        EngineObject.Destroy(first.SceneObject);
        manager.GUIEnabled = true;
        m_host.RunFrame(0.1);
        Assert.Equal("balls - pool - 12/40 - 30% - MaxUsed 12 \n", manager.Info);
        EngineObject.Destroy(second.SceneObject);
        m_host.RunFrame(0.1);
        Assert.Null(manager.GetPoolByType(m_type));
        Assert.Empty(m_heard.Lines);
    }

    private static PooledTemplate<Ball> Spawn(BallPool pool) => pool.SpawnInstance(Vector3.One, Quaternion.Identity, Vector3.One);

    private BallPool MakePool(int count, bool grows) =>
        Authored.Add<BallPool>("pool", ("m_objectPoolType", m_type), ("m_template", m_template), ("m_initialObjectCount", count), ("m_resizeWhenFull", grows));

    private sealed class Ball : Component;

    private sealed class BallPool : TemplatePool<Ball>;
}
