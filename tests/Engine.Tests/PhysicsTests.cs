/*
 * Checks trigger contacts, casts and the way out of overlaps against known distances and random
 * shapes. Make places a trigger collider with a Listener, the listeners write entries such as
 * "a-b" into the shared m_heard, and Step runs one frame and returns what was heard in it. The
 * penetration test works on bare Solid values instead of scene objects.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class PhysicsTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly List<string> m_heard = [];

    public void Dispose()
    {
        m_host.Dispose();
        // The layer table is static, so the pair that a test switched off must be restored for the
        // tests after it.
        Layers.SetMeet(3, 4, true);
    }

    [Fact]
    public void Contacts_are_told_once_when_an_overlap_begins()
    {
        Collider a = Make<SphereCollider>("a", default), b = Make<BoxCollider>("b", new Vector3(5, 0, 0)), c = Make<CapsuleCollider>("c", new Vector3(5, 0, 0));
        c.SceneObject.Layer = 3;
        a.SceneObject.Layer = 4;
        // Keeps a and c apart although they will overlap, until a changes its layer at the end.
        Layers.SetMeet(3, 4, false);
        Assert.Equal("b-c c-b", Step());
        Assert.Equal("", Step());
        a.Transform.Position = new Vector3(4.2f, 0, 0);
        Assert.Equal("a-b b-a", Step());
        a.Transform.Position = new Vector3(4.3f, 0, 0);
        Assert.Equal("", Step());
        b.Enabled = false;
        Assert.Equal("", Step());
        b.Enabled = true;
        Assert.Equal("a-b b-a b-c c-b", Step());
        a.Transform.Position = default;
        // Lets the contact of a and b end. Without this step the larger radius would only continue
        // it, and nothing would be told.
        Step();
        ((SphereCollider)a).Radius = 5;
        Assert.Equal("a-b b-a", Step());
        a.SceneObject.Layer = 0;
        Assert.Equal("a-c c-a", Step());
    }

    [Fact]
    public void Casts_and_overlaps_see_what_was_moved_in_the_same_frame()
    {
        Collider target = Make<BoxCollider>("target", new Vector3(0, 0, 50));
        var hits = new CastHit[4];
        Assert.Equal(0, Physics.SphereCast(default, 0.5f, Vector3.UnitZ, 20, hits, triggers: true));
        target.Transform.Position = new Vector3(0.9f, 0, 10);
        Assert.Equal(1, Physics.SphereCast(default, 0.5f, Vector3.UnitZ, 20, hits, triggers: true));
        // The sphere passes 0.4 to the side of the box edge at x 0.4 and z 9.5. With radius 0.5 it
        // touches when its centre is 0.3 before the edge (0.5² - 0.4² = 0.3²), so at 9.5 - 0.3 =
        // 9.2.
        Assert.Equal(9.2f, hits[0].Distance, 0.02f);
        Assert.Equal(0, Vector3.Distance(new Vector3(0.4f, 0, 9.5f), hits[0].Point), 0.05f);
        Assert.Equal(1, Physics.CapsuleCast(default, default, 0.5f, Vector3.UnitZ, float.PositiveInfinity, hits, triggers: true));
        Assert.Equal(0, Physics.SphereCast(default, 0.5f, Vector3.UnitZ, 20, hits));
        // A ray has no width, so at x 0 it misses the box that begins at 0.4.
        Assert.False(Physics.Raycast(default, Vector3.UnitZ, 20, out _, triggers: true));
        Assert.True(Physics.Raycast(new Vector3(0.9f, 0, 0), Vector3.UnitZ, 20, out CastHit nearest, triggers: true));
        Assert.Equal((9.5f, -Vector3.UnitZ), (MathF.Round(nearest.Distance, 2), nearest.Normal));
    }

    [Fact]
    public void Moving_along_the_reported_way_ends_every_overlap()
    {
        var random = new Random(5);
        int overlaps = 0;
        for (int i = 0; i < 20000; i++)
        {
            Solid a = Any(), b = Any();
            if (!Physics.ComputePenetration(a, b, out Vector3 direction, out float distance))
            {
                continue;
            }
            overlaps++;
            Solid moved = a with { Centre = a.Centre + (direction * distance * 1.001f) };
            Assert.True(Contacts.Gap(moved, b, out _) > -0.01f, $"{a} in {b}");

            // out of a box that a capsule's axis runs through, the way may be longer than needed
            bool isShortest = !(a.IsBox && b.Axis != default) && !(b.IsBox && a.Axis != default);
            // Sent back the way it came, the solid must touch almost at once, within 0.03 for a
            // distance of 1. A later touch would mean that it was pushed further than needed.
            Assert.True(!isShortest || (Contacts.Cast(moved, -direction, distance, b, out float at, out _) && at < 0.02f + (distance * 0.01f)), $"{a} back to {b}");
        }
        // Without enough overlapping pairs the loop would pass while testing little.
        Assert.True(overlaps > 2000);

        Solid Any()
        {
            Vector3 centre = Vector(2);
            Quaternion turn = Quaternion.Normalize(new Quaternion(Vector(1), random.NextSingle() - 0.5f));
            return random.Next(3) switch
            {
                0 => Solid.Round(centre, default, 0.2f + random.NextSingle()),
                1 => Solid.Round(centre, Vector(1), 0.2f + random.NextSingle()),
                _ => Solid.Box(centre, turn, new Vector3(0.1f) + Vector3.Abs(Vector(1))),
            };
        }

        // Each part lies between -size and size, so centres are at most 2 from zero on each axis
        // and many pairs overlap.
        Vector3 Vector(float size) => new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 2 * size;
    }

    private T Make<T>(string name, Vector3 place) where T : Collider, new()
    {
        var made = new SceneObject(name);
        made.Transform.Position = place;
        T collider = made.AddComponent<T>();
        collider.IsTrigger = true;
        made.AddComponent<Listener>().Heard = m_heard;
        return collider;
    }

    private string Step()
    {
        m_heard.Clear();
        // Slightly more than a fixed step, so that rounding cannot leave the frame without a
        // physics step.
        m_host.RunFrame(Time.FixedStep * 1.01);
        return string.Join(' ', m_heard.Order());
    }

    private sealed class Listener : Component
    {
        public List<string> Heard { get; set; } = [];

        protected override void OnTriggerEnter(Collider other) => Heard.Add($"{Name}-{other.Name}");
    }
}
