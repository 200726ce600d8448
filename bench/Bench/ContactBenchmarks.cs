using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>A frame's contacts in a race: 300 colliders, of which 50 move.</summary>
public class ContactBenchmarks
{
    private readonly SceneObject[] m_movers = new SceneObject[50];
    private GameHost m_host = null!;
    private float m_time;

    [GlobalSetup]
    public void Setup()
    {
        m_host = new GameHost();
        var random = new Random(1);
        for (int i = 0; i < 300; i++)
        {
            var made = new SceneObject();
            made.Transform.Position = new Vector3(random.NextSingle() * 400, 0, random.NextSingle() * 400);
            made.AddComponent<SphereCollider>().IsTrigger = true;
            if (i < m_movers.Length)
            {
                m_movers[i] = made;
            }
        }
    }

    [Benchmark]
    public void Frame()
    {
        m_time += 0.02f;
        foreach (SceneObject mover in m_movers)
        {
            mover.Transform.Position += new Vector3(MathF.Sin(m_time), 0, MathF.Cos(m_time));
        }
        m_host.RunFrame(0.02001);
    }
}
