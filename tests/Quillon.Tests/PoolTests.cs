namespace Quillon.Tests;

public sealed class PoolTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Transform m_shelf = new SceneObject("shelf").Transform;
    private readonly Ball m_source;

    public PoolTests()
    {
        ProcessManager.ForceReset();
        new SceneObject("host").AddComponent<RoutineUtils>();
        m_source = new SceneObject("ball").AddComponent<Ball>();
    }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Instances_come_back_cleared_and_the_pool_keeps_its_size()
    {
        SceneObjectPool<Ball> pool = SceneObjectPool<Ball>.CreatePool(m_source, m_shelf, prewarmSize: 2);
        Ball a = pool.SpawnInstance()!, b = pool.SpawnInstance()!;
        a.Colour = "red";
        Assert.Null(pool.SpawnInstance());
        Assert.True(SceneObjectPool<Ball>.Despawn(a));
        Assert.False(a.SceneObject.ActiveSelf);
        Assert.Same(a, pool.SpawnInstance());
        Assert.Equal(("", true), (a.Colour, b.SceneObject.ActiveSelf));
        Assert.False(SceneObjectPool<Ball>.Despawn(m_source));
    }

    [Fact]
    public void A_delay_takes_no_instance_that_is_out_again()
    {
        SceneObjectPool<Ball> pool = SceneObjectPool<Ball>.CreatePool(m_source, m_shelf, 1);
        Ball ball = pool.SpawnInstance()!;
        SceneObjectPool<Ball>.Despawn(ball, 0.5f);
        SceneObjectPool<Ball>.Despawn(ball);
        pool.SpawnInstance();
        RunFor(1);
        Assert.True(ball.SceneObject.ActiveSelf);
        SceneObjectPool<Ball>.Despawn(ball, 0.5f);
        RunFor(1);
        Assert.False(ball.SceneObject.ActiveSelf);
    }

    [Fact]
    public void An_instance_that_somebody_destroyed_is_replaced()
    {
        SceneObjectPool<Ball> pool = SceneObjectPool<Ball>.CreatePool(m_source, m_shelf, 1);
        EngineObject.DestroyImmediate(pool.SpawnInstance()!.SceneObject);
        Assert.True(EngineObject.IsAlive(pool.SpawnInstance()));
        Assert.Null(pool.SpawnInstance());
    }

    [Fact]
    public void A_delay_dies_with_its_pool()
    {
        using var heard = new Heard();
        SceneObjectPool<Ball> pool = SceneObjectPool<Ball>.CreatePool(m_source, m_shelf, 1);
        SceneObjectPool<Ball>.Despawn(pool.SpawnInstance(), 0.5f);
        pool.DespawnAndDestroyEntirePool();
        RunFor(1);
        Assert.Null(pool.SpawnInstance());
        Assert.Empty(heard.Lines);
    }

    private void RunFor(double seconds)
    {
        for (double time = 0; time < seconds; time += 0.05)
        {
            m_host.RunFrame(0.05);
        }
    }

    private sealed class Ball : Component, IPoolable<Ball>
    {
        public string Colour { get; set; } = "";

        public void ClearInstance() => Colour = "";
    }
}
