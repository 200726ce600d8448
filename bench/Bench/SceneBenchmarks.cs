using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>A frame with 2,000 moving objects: 200 run code of their own and carry nine others each; every place in the world is asked for once.</summary>
[MemoryDiagnoser]
public class SceneBenchmarks
{
    private readonly List<Transform> m_moving = [];
    private GameHost m_host = null!;
    private float m_sum;

    [GlobalSetup]
    public void Setup()
    {
        m_host = new GameHost();
        for (int i = 0; i < 200; i++)
        {
            var carrier = new SceneObject();
            carrier.AddComponent<Mover>();
            m_moving.Add(carrier.Transform);
            for (int j = 0; j < 9; j++)
            {
                var carried = new SceneObject("", carrier.Transform);
                carried.Transform.LocalPosition = new Vector3(j, 0, 1);
                m_moving.Add(carried.Transform);
            }
        }
    }

    [Benchmark]
    public float Frame()
    {
        m_host.RunFrame(1 / 60.0);
        foreach (Transform moving in m_moving)
        {
            m_sum += moving.LocalToWorld.M41;
        }
        return m_sum;
    }

    private sealed class Mover : Component
    {
        protected override void Update()
        {
            Transform.Position += new Vector3(Time.Delta, 0, 0);
            Transform.Rotate(new Vector3(0, 90 * Time.Delta, 0));
        }
    }
}
