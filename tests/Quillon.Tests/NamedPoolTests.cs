/*
 * Checks pools that are looked up by name. The tests make a pool through Add, spawn and despawn
 * instances, and read their states back from m_pools; where a delay matters, Run advances the
 * host's frames. With the figures used in Add, a pool is full once two instances are out, and the
 * behaviour decides what a third request gets.
 */
using static Quillon.PoolProperties;

namespace Quillon.Tests;

/// <summary>Pools with names: what a full one gives, what a delay means for an instance that is out again, and what culling leaves.</summary>
public sealed class NamedPoolTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly nwTemplatePool m_pools = new SceneObject("pools").AddComponent<nwTemplatePool>();

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData(default(Behaviour), 2, null)]
    [InlineData(Behaviour.CycleUsed, 2, 0)]
    [InlineData(Behaviour.ExpandIfFull, 3, 2)]
    public void A_full_pool_gives_nothing_its_oldest_instance_or_another_one(Behaviour behaviour, int instances, int? third)
    {
        PoolIdentifier pool = Add(behaviour);
        SceneObject?[] given = [m_pools.Spawn(pool), m_pools.Spawn(pool), m_pools.Spawn(pool)];
        Assert.NotSame(given[0], given[1]);
        Assert.Equal(instances, m_pools.Transform.Children.Count);
        // The last parameter is the place among the pool's children of the expected instance; null
        // means that nothing is given.
        Assert.Same(third is { } place ? m_pools.Transform.Children[place].SceneObject : null, given[2]);
    }

    [Fact]
    public void An_instance_that_is_out_again_stays_out()
    {
        PoolIdentifier pool = Add(default);
        SceneObject sound = m_pools.Spawn(pool)!;
        // This delayed despawn is overtaken by the direct one below and the new spawn. Its second
        // runs out during Run, and it must not take back the instance that is out again.
        Assert.True(m_pools.Despawn(sound, 1));
        m_pools.Despawn(sound);
        Assert.Same(sound, m_pools.Spawn(pool));
        Run(1.5);
        Assert.Equal(nwTemplatePool.SpawnState.Spawned, m_pools.GetState(sound));

        m_pools.Despawn(sound, 1);
        Run(1.5);
        Assert.Equal(nwTemplatePool.SpawnState.Despawned, m_pools.GetState(sound));
        // An object that did not come from a pool is refused.
        Assert.False(m_pools.Despawn(m_pools.SceneObject));
    }

    [Fact]
    public void Culling_and_beginning_anew_spare_what_is_out()
    {
        PoolIdentifier pool = Add(Behaviour.ExpandIfFull);
        SceneObject[] all = [m_pools.Spawn(pool)!, m_pools.Spawn(pool)!, m_pools.Spawn(pool)!];
        m_pools.Despawn(all[0]);
        m_pools.Despawn(all[1]);
        m_pools.ResetPool(pool);
        Assert.Equal(nwTemplatePool.SpawnState.Despawned, m_pools.GetState(all[0]));
        m_pools.CullPool(pool);
        // Culling forgets the idle instances, hence Unknown, but the one that is out stays known
        // and can still be given back.
        Assert.Equal([nwTemplatePool.SpawnState.Unknown, nwTemplatePool.SpawnState.Unknown, nwTemplatePool.SpawnState.Spawned], all.Select(m_pools.GetState));
        Assert.True(m_pools.Despawn(all[2]));
    }

    private PoolIdentifier Add(Behaviour behaviour)
    {
        m_pools.AddPool(new PoolProperties("Sounds", new SceneObject("sound"), 1, 2, 1, behaviour));
        // The pool was added as "Sounds", so the lookup ignores case.
        return m_pools.GetPool("sounds")!;
    }

    private void Run(double seconds)
    {
        for (double time = 0; time < seconds; time += 0.1)
        {
            m_host.RunFrame(0.1);
        }
    }
}
