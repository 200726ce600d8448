using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What lets something through: drawn after everything solid, by sorting layer, order and distance.</summary>
public sealed unsafe partial class SceneRenderer
{
    private static readonly Texture s_white = new(1, 1, [255, 255, 255, 255]);

    private readonly List<SortedThing> m_sorted = [];
    private readonly Shader m_paint;
    private readonly PaintMesh m_painted;

    private bool m_isWarm;

    private void DrawSorted(Camera camera, in Matrix4x4 view, Vector3 eye)
    {
        foreach (PaintedRenderer thing in PaintedRenderer.All)
        {
            float distance = Vector3.Distance(eye, thing.Transform.Position);
            if (distance <= thing.CullDistance && camera.Sees(thing.SceneObject, distance))
            {
                m_sorted.Add(new SortedThing(thing, null, distance));
            }
        }
        if (m_sorted.Count == 0 && m_isWarm)
        {
            return;
        }
        m_sorted.Sort(SortedThing.BackToFront);
        m_paint.Use();
        Light.SetOn(m_paint, eye);
        m_paint.Set("uView", view);
        m_paint.Set("uPicture", 1);
        Gl.Enable(EnableCap.Blend);
        Gl.DepthMask(false);
        if (!m_isWarm)
        {
            WarmUp();
        }
        foreach (SortedThing thing in m_sorted)
        {
            thing.Renderer.SetSeen();
            if (thing.Mesh is { } mesh)
            {
                DrawSheer((MeshRenderer)thing.Renderer, mesh);
            }
            else
            {
                Paint((PaintedRenderer)thing.Renderer, eye);
            }
        }
        Gl.DepthMask(true);
        Gl.Disable(EnableCap.Blend);
        Gl.ActiveTexture(TextureUnit.Texture0);
        m_sorted.Clear();
    }

    /// <summary>The card prepares a shader when it is first drawn with, which takes longer than a frame: better now than in the middle of a race.</summary>
    private void WarmUp()
    {
        m_isWarm = true;
        int corner = m_painted.Add(default, default, 0);
        m_painted.Triangle(corner, corner, corner);
        s_white.Bind(Gl, TextureUnit.Texture1);
        Paint(SurfaceLook.Plain);
        BeginSheer();
        var nothing = new Mesh([default], [0, 0, 0]);
        nothing.Draw(Gl);
        EngineObject.DestroyImmediate(nothing);
    }

    /// <summary>A thing of which only the nearest surface is to be seen, and what is behind it as a whole.</summary>
    private void DrawSheer(MeshRenderer thing, Mesh mesh)
    {
        BeginSheer();
        Gl.DepthMask(true);
        DrawThing(thing, mesh);
        Gl.DepthMask(false);
    }

    private void BeginSheer()
    {
        Surface.Use();
        Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void Paint(PaintedRenderer thing, Vector3 eye)
    {
        thing.AddTo(m_painted, eye);
        if (m_painted.IsEmpty)
        {
            return;
        }
        if (thing.SharedMaterial.OrNull()?.Texture.OrNull() is { } texture)
        {
            texture.Bind(Gl, TextureUnit.Texture1);
        }
        else if (thing.Atlas is { } atlas)
        {
            atlas.Bind(Gl, TextureUnit.Texture1);
        }
        else
        {
            s_white.Bind(Gl, TextureUnit.Texture1);
        }
        Paint(thing.Look);
    }

    /// <summary>Draws what was added last, with the picture that is bound.</summary>
    private void Paint(in SurfaceLook look)
    {
        m_paint.Use();
        m_paint.Set("uColour", look.Colour);
        m_paint.Set("uGlow", look.Glow);
        m_paint.Set("uPicturePlace", look.TexturePlace);
        Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Gl.Disable(EnableCap.CullFace);
        DrawnTriangles += m_painted.Draw();
        Gl.Enable(EnableCap.CullFace);
    }

    /// <param name="Mesh">Null for what is painted.</param>
    private readonly record struct SortedThing(Renderer Renderer, Mesh? Mesh, float Distance)
    {
        public static readonly Comparison<SortedThing> BackToFront = (a, b) =>
            a.Renderer.SortingLayer.Place != b.Renderer.SortingLayer.Place ? a.Renderer.SortingLayer.Place.CompareTo(b.Renderer.SortingLayer.Place)
            : a.Renderer.SortingOrder != b.Renderer.SortingOrder ? a.Renderer.SortingOrder.CompareTo(b.Renderer.SortingOrder)
            : b.Distance.CompareTo(a.Distance);
    }
}
