using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What lets something through: drawn after everything solid, by sorting layer, order and distance.</summary>
public sealed unsafe partial class SceneRenderer
{
    private static readonly Texture s_white = new(1, 1, [255, 255, 255, 255]);

    private readonly List<SortedThing> m_sorted = [];
    private readonly Shader m_paint;
    private readonly PaintMesh m_painted;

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
        if (m_sorted.Count == 0)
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

    /// <summary>A thing of which only the nearest surface is to be seen, and what is behind it as a whole.</summary>
    private void DrawSheer(MeshRenderer thing, Mesh mesh)
    {
        Surface.Use();
        Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Gl.DepthMask(true);
        DrawThing(thing, mesh);
        Gl.DepthMask(false);
    }

    private void Paint(PaintedRenderer thing, Vector3 eye)
    {
        thing.AddTo(m_painted, eye);
        if (m_painted.IsEmpty)
        {
            return;
        }
        SurfaceLook look = thing.Look;
        if (thing.SharedMaterial.OrNull()?.Texture.OrNull() is { } texture)
        {
            texture.Bind(Gl, TextureUnit.Texture1);
        }
        else if (thing.Atlas is { } atlas)
        {
            atlas.Bind(Gl, TextureUnit.Texture1);
            look = look with { TexturePlace = SurfaceLook.Plain.TexturePlace };  // its corners name their places in the atlas
        }
        else
        {
            s_white.Bind(Gl, TextureUnit.Texture1);
        }
        Paint(look);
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
