/*
 * Builds the strips that run along both edges of a road, and closes them where they stop. Add
 * draws an outline from RoadProfile out between two cuts through Along, and gives a road without a
 * verge an underside. AddEnds and AddRailPosts work on a single cut and are called separately by
 * RoadMesh at breaks and at post intervals. Side -1 is left and 1 is right throughout, and
 * mirroring a shape also means reversing the order of its corners.
 */
namespace Corvane.Race.Presentation;

/// <summary>Builds what runs along a road: kerbs, walls, rails and verges, the slabs of bridges, and how all of them begin and end.</summary>
internal sealed class RoadSides(RoadLook look, RoadCuts cuts)
{
    /// <summary>Where the posts of a rail stand beyond the outer line, up to where they reach, and half their breadth.</summary>
    private const float RailMiddle = 0.58f;
    /// <summary>
    /// The height at which the rail outline in RoadProfile starts and ends, so that the posts just
    /// touch the rail.
    /// </summary>
    private const float RailHeight = 0.55f;
    private const float RailPostHalf = 0.06f;

    /// <summary>Builds both sides between two cuts.</summary>
    public void Add(MeshBuilder mesh, RoadCut a, RoadCut b, int metres, RoadGrade grade)
    {
        AddSide(mesh, a, b, -1, metres, grade);
        AddSide(mesh, a, b, 1, metres, grade);
        if (!b.HasVerge)
        {
            AddUnderside(mesh, a, b);
        }
    }

    private void AddSide(MeshBuilder mesh, RoadCut a, RoadCut b, int side, int metres, RoadGrade grade)
    {
        // The kind is read from the far cut alone; without one, this side gets neither kerb nor
        // verge.
        if (b.SideOn(side) is not { } kind)
        {
            return;
        }
        Vector3 colour = SideColour(metres, grade);
        // On a luminous road the odd stones glow, the same ones that SideColour paints in Kerb:
        // metres 3 gives 1 and glows, metres 6 gives 2 and does not. Far rows span several stones,
        // so there the whole side is lit.
        byte finish = (byte)(!look.Luminous ? Finish.Satin : grade == RoadGrade.Far ? Finish.Signal : metres / 3 % 2 == 1 ? Finish.Glow : Finish.Satin);
        Along(mesh, a, b, side, RoadProfile.Of(kind, grade), q => (kind == "open" ? look.Surface * 0.8f : colour, kind == "open" ? (byte)0 : finish), q => q == 0 ? 0.6f : 1);
        if (kind == "rail")
        {
            // The rail's outline starts 0.55 above the road, so the deck is needed to close the
            // road's edge beneath it, with or without a verge.
            Along(mesh, a, b, side, RoadProfile.Deck, _ => (look.Surface * 0.7f, 0), _ => 0.9f);
        }
        else if (!b.HasVerge && kind != "open")
        {
            Along(mesh, a, b, side, RoadProfile.Slab, _ => (look.Surface * 0.7f, 0), _ => 0.9f);
        }
        if (b.HasVerge)
        {
            Along(mesh, a, b, side, RoadProfile.OfVerge(grade), q => (q == 0 ? look.VergeInner : look.Verge, 0), q => q == 0 ? 0.72f : 1, isVerge: true);
        }
    }

    /// <summary>
    /// A far row covers three stones, so it takes the mean of both colours.
    /// </summary>
    private Vector3 SideColour(int metres, RoadGrade grade) => grade == RoadGrade.Far ? (look.KerbAlternate + look.Kerb) / 2 : metres / 3 % 2 == 0 ? look.KerbAlternate : look.Kerb;

    /// <summary>Closes what begins or ends here: kerbs, walls and rails, and the road itself before and after a flight.</summary>
    public void AddEnds(MeshBuilder mesh, RoadCut cut, RoadCut beyond, bool isStart, int metres)
    {
        // Across × Up points forward along the road; at a start the closing faces must look back
        // instead.
        Vector3 facing = Vector3.Cross(cut.Across, cut.Up) * (isStart ? -1 : 1);
        AddCap(mesh, cut, beyond, -1, facing, isStart, metres);
        AddCap(mesh, cut, beyond, 1, facing, isStart, metres);
        if (beyond.IsGap)
        {
            AddLip(mesh, cut, facing, isStart);
        }
    }

    private void AddCap(MeshBuilder mesh, RoadCut cut, RoadCut beyond, int side, Vector3 facing, bool isStart, int metres)
    {
        // Nothing is closed where the same kind carries on. Where a kerb turns into a wall, the
        // parts on either side of the break each close their own outline.
        if (cut.SideOn(side) is not { } kind || kind == beyond.SideOn(side) || kind == "open")
        {
            return;
        }
        RoadProfile[] profile = RoadProfile.Of(kind, RoadGrade.Fine);
        Span<MeshVertex> corners = stackalloc MeshVertex[profile.Length];
        for (int i = 0; i < profile.Length; i++)
        {
            Vector3 place = cut.Place((side < 0 ? cut.Left : cut.Right) + (side * profile[i].Beyond), profile[i].Height);
            // Mirroring to the left and turning from end to start each reverse the winding, so the
            // order is flipped for a left start and a right end. A wall's point 0 then lands in
            // corner 5.
            corners[(side < 0) == isStart ? profile.Length - 1 - i : i] = new MeshVertex(place, facing, SideColour(metres, RoadGrade.Fine), (byte)Finish.Satin, 0.8f);
        }
        mesh.Fan(corners);
    }

    /// <summary>Where a road ends at a flight, a bridge shows its slab, and any other road lies on a bank that runs out into the land.</summary>
    private void AddLip(MeshBuilder mesh, RoadCut cut, Vector3 facing, bool isStart)
    {
        // A bank drops straight down whatever the road's tilt, while a slab's face follows the
        // road's own up direction.
        Vector3 down = cut.HasVerge ? Vector3.UnitY * -cut.BankDrop : cut.Up * -RoadProfile.SlabThickness;
        Vector3 foot = down + (cut.Along * (isStart ? -cut.BankReach : cut.BankReach));
        Vector3 left = cut.Place(cut.Left - RoadProfile.SlabEdge, 0), right = cut.Place(cut.Right + RoadProfile.SlabEdge, 0);
        (left, right) = isStart ? (left, right) : (right, left);
        // Left and right have been swapped at an end, so this points the opposite way there and
        // the corner orders below serve both cases.
        Vector3 aside = Vector3.Normalize(right - left);
        Vector3 colour = cut.HasVerge ? cuts.SoilAt(cut.Middle + foot, look.Verge) : look.Surface * 0.7f;
        Vector3 level = cut.HasVerge ? Vector3.UnitY : facing;
        mesh.Quad(Corner(left + foot, level), Corner(left, facing), Corner(right, facing), Corner(right + foot, level));
        if (cut.HasVerge)
        {
            // The bank slopes away from the road's end, which leaves a triangle open on either
            // side; the upright face of a bridge has none.
            mesh.Fan([Corner(left + down, level), Corner(left, -aside), Corner(left + foot, level)]);
            mesh.Fan([Corner(right + down, level), Corner(right + foot, level), Corner(right, aside)]);
        }

        MeshVertex Corner(Vector3 place, Vector3 normal) => new(place, Vector3.Normalize(normal + cut.Up), colour, 0);
    }

    /// <summary>A rail stands on posts.</summary>
    public void AddRailPosts(MeshBuilder mesh, RoadCut cut)
    {
        AddRailPost(mesh, cut, -1);
        AddRailPost(mesh, cut, 1);
    }

    private void AddRailPost(MeshBuilder mesh, RoadCut cut, int side)
    {
        if (cut.SideOn(side) != "rail")
        {
            return;
        }
        Vector3 along = Vector3.Cross(cut.Across, cut.Up), foot = cut.Place((side < 0 ? cut.Left : cut.Right) + (side * RailMiddle), 0);
        // Four upright faces suffice, as the top meets the rail and the foot stands on the deck.
        foreach (Vector3 facing in (ReadOnlySpan<Vector3>)[along, cut.Across, -along, -cut.Across])
        {
            Vector3 face = foot + (facing * RailPostHalf), aside = Vector3.Cross(cut.Up, facing) * RailPostHalf, top = cut.Up * RailHeight;
            mesh.Quad(Corner(face + aside), Corner(face + aside + top), Corner(face - aside + top), Corner(face - aside));

            MeshVertex Corner(Vector3 place) => new(place, facing, look.KerbAlternate, (byte)Finish.Satin, 0.8f);
        }
    }

    /// <summary>A bridge is a slab that is also seen from below.</summary>
    private void AddUnderside(MeshBuilder mesh, RoadCut a, RoadCut b)
    {
        // The corners go round the opposite way to those of the road surface, so that the quad
        // faces down.
        mesh.Quad(Corner(a, a.Left - RoadProfile.SlabEdge), Corner(a, a.Right + RoadProfile.SlabEdge), Corner(b, b.Right + RoadProfile.SlabEdge), Corner(b, b.Left - RoadProfile.SlabEdge));

        MeshVertex Corner(RoadCut cut, float across) => new(cut.Place(across, -RoadProfile.SlabThickness), -cut.Up, Vector3.Lerp(look.Surface, Vector3.One, 0.3f), 0);
    }

    /// <summary>Draws a profile out along the road. A verge is as broad as there is room, and its outer edge ends in the ground.</summary>
    private static void Along(MeshBuilder mesh, RoadCut a, RoadCut b, int side, RoadProfile[] profile, Func<int, (Vector3 Colour, byte Finish)> paint, Func<int, float> shade, bool isVerge = false)
    {
        for (int q = 0; q + 1 < profile.Length; q++)
        {
            (Vector3 colour, byte finish) = paint(q);
            // The shade applies to the inner point of a strip and fades to 1 at the next, which
            // darkens the foot of a kerb but not its top.
            MeshVertex a0 = Vertex(a, q, shade(q)), a1 = Vertex(a, q + 1, 1), b0 = Vertex(b, q, shade(q)), b1 = Vertex(b, q + 1, 1);
            if (side > 0)
            {
                mesh.Quad(a0, b0, b1, a1);
            }
            else
            {
                mesh.Quad(a1, b1, b0, a0);
            }

            MeshVertex Vertex(RoadCut cut, int point, float shaded)
            {
                (float beyond, float height, float outwards, float up) = profile[point];
                if (isVerge)
                {
                    // Scales the breadth about the first point, which stays at the kerb: with a
                    // factor of 0.5 the point at 4.6 moves to 1.02 + 3.58 × 0.5 = 2.81.
                    beyond = profile[0].Beyond + ((beyond - profile[0].Beyond) * (side < 0 ? cut.VergeLeft : cut.VergeRight));
                    // The last point takes the drop measured at this cut in place of the outline's
                    // own height, so that the verge meets the ground.
                    height = point == profile.Length - 1 ? -(side < 0 ? cut.DropLeft : cut.DropRight) : height;
                }
                var normal = Vector3.Normalize((cut.Across * (outwards * side)) + (cut.Up * up));
                return new MeshVertex(cut.Place((side < 0 ? cut.Left : cut.Right) + (side * beyond), height), normal, colour, finish, shaded);
            }
        }
    }
}
