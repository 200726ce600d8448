/*
 * Casts rays and capsules at two balls on the z axis and checks what is hit, in which order and
 * where. xUnit makes a new instance for each test, so the host and both balls are fresh each time.
 * Field initialisers run from top to bottom, which puts the host before the balls. The hits land
 * in a shared array of four places, and the casts tell how many of them count.
 */
using System.Numerics;

namespace Quillon.Tests;

/// <summary>Balls of half a metre, 5 and 10 metres ahead.</summary>
public sealed class CastTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly CastHit[] m_hits = new CastHit[4];
    private readonly SceneObject m_near = Ball("near", 5);
    private readonly SceneObject m_far = Ball("far", 10);

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Rays_tell_the_middle_of_their_hits_or_the_nearest_one()
    {
        Vector3 place = Vector3.One, normal = Vector3.One, ahead = new(0, 0, 20);
        // A ray that meets nothing leaves place and normal as they were, so both are still One.
        Assert.False(ColliderExtensions.ProjectRaycastLocation(default, -ahead, -1, m_hits, ref place, ref normal));
        Assert.Equal((Vector3.One, Vector3.One), (place, normal));
        Assert.True(ColliderExtensions.ProjectRaycastLocation(default, ahead, -1, m_hits, ref place, ref normal));
        // The ray enters the balls at 4.5 and 9.5, and the middle of those is 7.
        Assert.Equal((7, -Vector3.UnitZ), (MathF.Round(place.Z, 2), normal));
        Assert.True(ColliderExtensions.ProjectRaycastToLocationClosest(default, ahead, -1, m_hits, ref place, ref normal));
        Assert.Equal(4.5f, place.Z, 2);
        // The list names the objects that may count, so the nearer ball is passed over.
        Assert.True(ColliderExtensions.ProjectRaycastToLocationClosest(default, ahead, -1, m_hits, ref place, ref normal, [m_far]));
        Assert.Equal(9.5f, place.Z, 2);
        // Here the ray does hit, but the empty list lets no hit count, and place and normal become
        // zero instead of staying untouched.
        Assert.False(ColliderExtensions.ProjectRaycastLocation(default, ahead, -1, m_hits, ref place, ref normal, []));
        Assert.Equal((Vector3.Zero, Vector3.Zero), (place, normal));
    }

    [Fact]
    public void Rays_sort_what_they_hit()
    {
        // Looking back from z = 20, the far ball is 9.5 metres away and the near one 14.5. The
        // array may be longer than count, hence the slice.
        int count = PhysicsUtilities.RaycastSort(new Vector3(0, 0, 20), -Vector3.UnitZ, out CastHit[] hits, float.PositiveInfinity, -1);
        Assert.Equal([m_far, m_near], hits[..count].Select(hit => hit.Collider.SceneObject));
    }

    [Fact]
    public void What_is_seen_at_a_point_is_picked()
    {
        Screen.SetSize(200, 100);
        Camera camera = new SceneObject("camera").AddComponent<Camera>();
        m_far.Tag = "goal";
        // On a screen of 200 by 100 this point is the middle, where the balls stand behind one
        // another. A tag makes the pick look past objects without it.
        Assert.Same(m_near, PhysicsUtilities.ProjectScreenPointToSceneObject(camera, new Vector2(100, 50)));
        Assert.Same(m_far, PhysicsUtilities.ProjectScreenPointToSceneObject(camera, new Vector2(100, 50), "goal"));
        Assert.Null(PhysicsUtilities.ProjectScreenPointToSceneObject(camera, new Vector2(100, 50), "start"));
        Assert.Null(PhysicsUtilities.ProjectScreenPointToSceneObject(camera, new Vector2(10, 50)));
    }

    [Fact]
    public void Colliders_are_cast_along_their_way()
    {
        CapsuleCollider capsule = new SceneObject("capsule").AddComponent<CapsuleCollider>();
        (capsule.Height, capsule.Radius, capsule.SceneObject.Layer) = (4, 1, 3);
        capsule.Transform.Position = new Vector3(0, 1, 0);
        int others = -1;
        // RemoveLayer changes the mask in place. Without layer 3 the capsule can't hit itself.
        others.RemoveLayer(3);
        Assert.False(others.IncludesLayer(capsule.SceneObject));
        Assert.Equal(1, capsule.PhysicsCastFromCollider(new Vector3(0, 0, 5), others, m_hits, debugDrawRays: true));
        // The capsule's front starts at z = 1 and the ball's at 4.5, so it travels 3.5. Its lower
        // cap is centred at y = 0 and meets the ball head on.
        Assert.Equal((3.5f, new Vector3(0, 0, 4.5f)), (MathF.Round(m_hits[0].Distance, 2), Round(m_hits[0].Point)));
        Assert.Equal(2, ((Collider)capsule).PhysicsCastFromCollider(new Vector3(0, 0, 20), others, m_hits));
        // Starting from z = 8 the capsule is already past the near ball and reaches just the far
        // one.
        Assert.Equal(1, PhysicsUtilities.CapsuleCastNonAlloc(capsule, new Vector3(0, 0, 8), new Vector3(0, 0, 5), others, m_hits));
        Assert.Equal(0, ((Collider?)null).PhysicsCastFromCollider(Vector3.UnitZ, -1, m_hits));
    }

    [Fact]
    public void Capsules_are_measured_in_the_frame_of_another_object()
    {
        CapsuleCollider capsule = new SceneObject("capsule").AddComponent<CapsuleCollider>();
        (capsule.Height, capsule.Radius, capsule.Direction) = (4, 1, 2);
        capsule.Transform.Position = new Vector3(3, 0, 0);
        Transform frame = new SceneObject("frame").Transform;
        frame.EulerAngles = new Vector3(0, 90, 0);
        (Vector3 centre, Vector3 extents) = ColliderExtensions.LocalSpaceColliderBounds(frame, capsule);
        // In a frame turned by 90 degrees, world x becomes local z: the centre (3, 0, 0) turns
        // into (0, 0, 3), and the capsule's half length of 2 lies along local x.
        Assert.True(Vector3.Distance(new Vector3(0, 0, 3), centre) < 1e-4f && Vector3.Distance(new Vector3(2, 1, 1), extents) < 1e-4f, $"{centre} {extents}");
        capsule.FitToLocalSpaceBounds(centre, new Vector3(1, 3, 2));
        // The height is twice the extent along the capsule's axis z, 2 × 2 = 4, and the radius is
        // the larger of the other two, 3.
        Assert.Equal((4, 3), (capsule.Height, capsule.Radius));
    }

    private static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 2), MathF.Round(v.Y, 2), MathF.Round(v.Z, 2));

    private static SceneObject Ball(string name, float ahead)
    {
        var ball = new SceneObject(name);
        ball.AddComponent<SphereCollider>();
        ball.Transform.Position = new Vector3(0, 0, ahead);
        return ball;
    }
}
