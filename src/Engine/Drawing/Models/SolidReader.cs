/*
 * Picks a solid by its name in Read, gathers its measures from the recipe's words, with fallbacks
 * for many of them, and hands them to Solids. The detail given at construction works through
 * Sides, Steps and Bevel, so the same recipe yields a coarser surface when less is asked for.
 * Words are looked up only by the branch that Read takes.
 */
namespace Engine;

/// <summary>Makes a solid from the words of a recipe, coarser the less detail is asked for.</summary>
internal sealed class SolidReader(ModelRecipes.Words words, float detail)
{
    /// <summary>Thinner than this, corners do not show from very far away.</summary>
    private const float Thin = 0.15f;

    /// <summary>
    /// Below full detail, bevels finer than this are dropped. The fallbacks 0.03, 0.02 and 0.012
    /// lie beneath it; a named 0.06 stays until detail falls under 0.6.
    /// </summary>
    private const float FineBevel = 0.05f;

    /// <summary>
    /// Very far implies far, as 0.3 lies below 0.6, so a test of m_isFar covers both.
    /// </summary>
    private readonly bool m_isFar = detail < 0.6f;
    private readonly bool m_isVeryFar = detail < 0.3f;

    /// <summary>
    /// An unknown name throws instead of giving an empty surface. Slabs also lose their rounded
    /// corners below detail 0.5.
    /// </summary>
    public Surface Read(string solid) => solid switch
    {
        "Box" => Solids.Box(words.Vector("size", Vector3.One), Bevel(0.03f), words.Number("round", 0), Pair("taper", Vector2.One)),
        "Ball" => Ball(),
        "Limb" => Limb(),
        "Drum" => Drum(),
        "Lathe" => Lathe(),
        "Ring" => Ring(),
        "Tube" => Tube(),
        "Hull" => Hull(),
        "Slab" => Solids.Slab(Pairs("outline"), words.Number("depth", 0.1f), Bevel(0.02f), detail < 0.5f ? 0 : words.Number("round", 0), Axis('z')),
        "Panel" => Solids.Panel(Triples("points"), words.Number("thick", 0.04f), Bevel(0.012f)),
        _ => throw new InvalidDataException($"there is no solid {solid}"),
    };

    private Surface Ball()
    {
        Vector3 size = words.Vector("size", Vector3.One);
        Vector2 cut = Pair("cut", new Vector2(-1, 1));
        return Solids.Ball(size, Sides(Math.Max(size.X, Math.Max(size.Y, size.Z)) / 2), cut.X, cut.Y);
    }

    private Surface Limb()
    {
        float r = words.Number("r", 0.1f), r2 = words.Number("r2", r);
        return Solids.Limb(words.Vector("from", default), words.Vector("to", default), r, r2, Sides(Math.Max(r, r2)), m_isVeryFar ? 1 : m_isFar || Math.Max(r, r2) <= 0.1f ? 2 : 3);
    }

    private Surface Drum()
    {
        float r = words.Number("r", 0.5f), r2 = words.Number("r2", r), height = words.Number("h", 1);
        return Solids.Drum(r, r2, height, Bevel(0.03f), Sides(Math.Max(r, r2))).Along(Axis('y'), height);
    }

    private Surface Lathe()
    {
        List<Vector2> profile = Pairs("profile");
        // Null means a plain round body. A word without exactly two numbers gives (0, 0), whose
        // zero depth leaves it round as well.
        Vector2? lobes = words.Text("lobes") is null ? null : Pair("lobes", default);
        // From afar smooth is 1, which turns smoothing off, as Solids.Lathe samples a curve only
        // above 1.
        return Solids.Lathe(profile, Sides(profile.Max(p => p.X)), words.Number("crease", 38), m_isFar ? 1 : (int)words.Number("smooth", 0), lobes).Along(Axis('y'), 0);
    }

    private Surface Ring()
    {
        float r = words.Number("r", 0.5f), thick = words.Number("thick", 0.1f);
        // Thickness 0.1 gives 5 corners; detail 0.5 makes that 2.5, rounded to 2 and raised to 3,
        // the fewest that enclose a space.
        float corners = words.Number("corners", Math.Clamp(MathF.Round(4 + (thick * 10)), 4, 8));
        return Solids.Ring(r, thick, Sides(r), Math.Max(3, (int)MathF.Round(corners * detail)), words.Number("flat", 1)).Along(Axis('z'), 0);
    }

    private Surface Tube()
    {
        float[] radii = words.List("r");
        return Solids.Tube(Triples("path"), radii, Sides(radii.Max() * 0.7f), Steps(), words.Number("flat", 1), words.Number("square", 2), (int)words.Number("stripes", 0), words.Text("open") == "true" || (m_isVeryFar && radii.Max() < Thin));
    }

    private Surface Hull()
    {
        float[] numbers = words.List("sections");
        // Numbers come in groups of four; a shorter last group fails on a missing index.
        Vector4[] sections = [.. numbers.Chunk(4).Select(n => new Vector4(n[0], n[1], n[2], n[3]))];
        return Solids.Hull(sections, Sides(sections.Max(section => section.Z) / 2), Steps(), words.Number("square", 3), words.Number("cap", 0.25f));
    }

    /// <summary>Fine bevels only serve what is seen from very near.</summary>
    private float Bevel(float otherwise) => words.Number("bevel", otherwise) is var bevel && (m_isFar || (detail < 1 && bevel < FineBevel)) ? 0 : bevel;

    private char Axis(char otherwise) => words.Text("axis") is { } axis ? axis[0] : otherwise;

    private int Steps() => Math.Max(1, (int)MathF.Round(words.Number("steps", 3) * detail));

    /// <summary>How many sides a circle of this radius needs; a recipe names them only where the corners shall show.</summary>
    private int Sides(float r)
    {
        float named = words.Number("sides", 0);
        if (m_isVeryFar && r < Thin)
        {
            return 3;
        }
        // Named counts up to 6 ignore detail, so a square or six-sided bar keeps its shape; only
        // the thin and very far case above comes first.
        if (named is > 0 and <= 6)
        {
            return (int)named;
        }
        // The count is even and from 6 to 20: radius 0.5 gives 15.6, which is halved, rounded and
        // doubled to 16, and detail 0.5 then leaves 8.
        float enough = Math.Clamp(2 * MathF.Round((5 + (15 * MathF.Sqrt(r))) / 2), 6, 20);
        return Math.Max(4, (int)MathF.Round((named > 0 ? named : enough) * detail));
    }

    /// <summary>
    /// Anything but exactly two numbers counts as absent.
    /// </summary>
    private Vector2 Pair(string word, Vector2 otherwise) => words.List(word) is [var x, var y] ? new Vector2(x, y) : otherwise;

    private List<Vector2> Pairs(string word) => [.. words.List(word).Chunk(2).Select(n => new Vector2(n[0], n[1]))];

    private List<Vector3> Triples(string word) => [.. words.List(word).Chunk(3).Select(n => new Vector3(n[0], n[1], n[2]))];
}
