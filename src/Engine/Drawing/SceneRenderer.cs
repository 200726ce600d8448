using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws the world: static scenery with its shadow map, what moves with flat shadows, the sky last.</summary>
public sealed unsafe partial class SceneRenderer : IDisposable
{
    /// <summary>The cosine from which on neither the sun nor its glow is in the picture.</summary>
    private const float SunAside = 0.3f;

    /// <summary>After so many pictures of new land the pages that led there are closed, and what they took is free.</summary>
    private const int PicturesToSettle = 400;

    /// <summary>What is left of the road's light below moving things.</summary>
    private static readonly Vector4 s_flatShadow = new(0.58f, 0.56f, 0.68f, 1);

    private readonly Shader m_track;
    private readonly Shader m_shadedSurface;
    private readonly Shader m_sky;
    private readonly Shader m_plainSky;
    private readonly Shader m_backdrop;
    private readonly Shader m_flat;
    private readonly ShadowMap m_shadows;
    private readonly Portions m_portions;
    private readonly Mesh m_dome = SkyDome.Make();
    private readonly ParticleRenderer m_particles;
    private readonly EffectRenderer m_effects;
    private readonly StretchedPicture m_stretched;
    private readonly List<StaticScenery.Cell> m_visible = [];
    private readonly List<StaticScenery.Cell> m_fading = [];
    private readonly Vector4[] m_planes = new Vector4[5];
    private SceneLight m_racerLight = new SceneLight().ForRacers();
    private bool m_shadowsKnown;
    private int m_picturesToSettle;
    private bool m_areSkiesKnown;

    /// <summary>Whether nobody has drawn to the window yet.</summary>
    private bool m_isFresh;

    /// <param name="gl">What draws.</param>
    /// <param name="isSoftware">Whether there is no graphics card.</param>
    public SceneRenderer(GL gl, bool isSoftware)
    {
        (Gl, Current, m_portions) = (gl, this, new Portions(gl, isSoftware));
        m_track = new Shader(gl, "track.vert", "lit.frag", "lit.glsl");
        m_shadedSurface = new Shader(gl, "surface.vert", "lit.frag", "lit.glsl");
        SunlitSurface = new Shader(gl, "surface.vert", "sunlit.frag", "lit.glsl");
        m_sky = new Shader(gl, "sky.vert", "sky.frag", "sky.glsl");
        m_plainSky = new Shader(gl, "skyplain.vert", "skyplain.frag", "sky.glsl");
        m_backdrop = new Shader(gl, "backdrop.vert", "backdrop.frag");
        m_flat = new Shader(gl, "flat.vert", "flat.frag");
        m_shadows = new ShadowMap(gl, m_flat);
        m_particles = new ParticleRenderer(gl);
        m_effects = new EffectRenderer(gl);
        m_stretched = new StretchedPicture(gl);
        m_paint = new Shader(gl, "paint.vert", "paint.frag");
        m_painted = new PaintMesh(gl);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.Enable(EnableCap.CullFace);
    }

    public static SceneRenderer? Current { get; private set; }

    public GL Gl { get; }

    /// <summary>The light of the place that is shown.</summary>
    public SceneLight Light
    {
        get;
        set => (field, m_racerLight) = (value, value.ForRacers());
    } = new();

    /// <summary>Hills and clouds that move along with the eye, before the sky. They go when others come.</summary>
    public Mesh? Backdrop
    {
        get;
        set
        {
            EngineObject.DestroyImmediate(field);
            field = value;
        }
    }

    /// <summary>How far the stars have turned.</summary>
    public Matrix4x4 StarRotation { get; set; } = Matrix4x4.Identity;

    /// <summary>For things that nothing shades.</summary>
    internal Shader SunlitSurface { get; }

    /// <summary>Only static scenery throws shadows onto things; rooms, which have none, are spared asking for them at each pixel.</summary>
    private Shader Surface => StaticScenery.All.Count > 0 ? m_shadedSurface : SunlitSurface;

    /// <summary>Triangles drawn in the last frame.</summary>
    public int DrawnTriangles { get; private set; }

    /// <summary>The card forgets all meshes with the window.</summary>
    public void Dispose()
    {
        Current = null;
        ModelPictures.Reset();
    }

    /// <summary>Draws anew what the static scenery shades, before the next picture.</summary>
    public void ForgetShadows() => m_shadowsKnown = false;

    public void Draw(int width, int height)
    {
        Atlas.FollowWindow(Gl);
        ModelPictures.FreeUnused();
        if (!m_shadowsKnown)
        {
            foreach (StaticScenery scenery in StaticScenery.All)
            {
                scenery.HandOver(Gl);
            }
            m_shadows.Draw(StaticScenery.All, Light.ToSun, m_portions);
            m_shadowsKnown = true;
            GraphicsMemory.ForgetCompiler(Gl);                              // all shaders are there by now
            m_picturesToSettle = PicturesToSettle;
            NativeMemory.GiveBack();
        }
        if (m_picturesToSettle > 0 && --m_picturesToSettle == 0)
        {
            NativeMemory.GiveBack();
        }
        m_stretched.Fit(width, height);
        RenderTexture? window = m_stretched.Target.OrNull();
        window?.BeginDrawing(Gl);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
        Clear(Colour.Black, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        window?.EndDrawing(Gl);
        DrawnTriangles = 0;
        m_isFresh = true;
        foreach (Camera camera in Camera.All)
        {
            RenderTexture? target = camera.TargetTexture.OrNull() ?? window;
            target?.BeginDrawing(Gl);
            Draw(camera);
            target?.EndDrawing(Gl);
        }
        m_stretched.Show(width, height);
    }

    private void Draw(Camera camera)
    {
        float scale = camera.TargetTexture == null ? Quality.ResolutionScale : 1;
        var pixels = Rect.Between(camera.PixelRect.Min * scale, camera.PixelRect.Max * scale);
        (int x, int y, int width, int height) = ((int)pixels.X, (int)pixels.Y, (int)MathF.Round(pixels.Width), (int)MathF.Round(pixels.Height));
        if (width <= 0 || height <= 0)
        {
            return;
        }
        Gl.Viewport(x, y, (uint)width, (uint)height);
        Prepare(camera, x, y, width, height);
        Matrix4x4 view = camera.View * camera.Projection;
        Vector3 eye = camera.Transform.Position;
        Gl.FrontFace(camera.IsMirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        Gl.Enable(EnableCap.DepthTest);
        Gl.DepthFunc(DepthFunction.Lequal);
        Gl.Disable(EnableCap.Blend);
        m_shadows.Bind();
        DrawThings(camera, view, eye);
        DrawScenery(camera, view, eye);
        DrawFlatShadows(camera, view, eye);
        if (camera.ClearMode == ClearMode.Sky)
        {
            DrawSky(camera, eye);
        }
        DrawFading(view, eye);
        DrawSorted(camera, view, eye);
        DrawnTriangles += m_effects.Draw(camera, view, Light, eye);
        Gl.FrontFace(FrontFaceDirection.CW);
    }

    /// <summary>Clears what the camera draws over. The window itself was cleared at first.</summary>
    private void Prepare(Camera camera, int x, int y, int width, int height)
    {
        bool isWindow = camera.TargetTexture == null, isFresh = isWindow && m_isFresh;
        m_isFresh &= !isWindow;
        if (isFresh && camera.ClearMode != ClearMode.SolidColour)
        {
            return;
        }
        Gl.Enable(EnableCap.ScissorTest);
        Gl.Scissor(x, y, (uint)width, (uint)height);
        Clear(camera.Background, ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit | (camera.ClearMode == ClearMode.SolidColour ? ClearBufferMask.ColorBufferBit : 0));
        Gl.Disable(EnableCap.ScissorTest);
    }

    private void Clear(Colour colour, ClearBufferMask parts)
    {
        Gl.ClearColor(colour.R * colour.A, colour.G * colour.A, colour.B * colour.A, colour.A);
        Gl.DepthMask(true);
        Gl.Clear(parts);
    }

    private void DrawScenery(Camera camera, in Matrix4x4 view, Vector3 eye)
    {
        FindPlanes(view);
        m_visible.Clear();
        foreach (StaticScenery scenery in StaticScenery.All)
        {
            if (!camera.Sees(scenery.SceneObject, 0))
            {
                continue;
            }
            foreach (StaticScenery.Cell cell in scenery.Cells)
            {
                (Vector3 centre, Vector3 extents) = cell.Mesh.Bounds;
                Vector3 way = Vector3.Max(Vector3.Abs(eye - centre) - extents, default);
                cell.Distance = way.Length() / Quality.Preset.DetailDistance;
                if (cell.Distance >= cell.Nearest && cell.Distance < cell.Farthest && IsInView(centre, extents))
                {
                    m_visible.Add(cell);
                }
            }
        }
        m_visible.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        m_track.Use();
        SetLight(m_track, Light, eye);
        m_track.Set("uView", view);
        m_track.Set("uAlpha", 1f);
        m_portions.HandOver();
        foreach (StaticScenery.Cell cell in m_visible)
        {
            if (cell.Opacity < 1)
            {
                m_fading.Add(cell);
                continue;
            }
            cell.Mesh.Draw(Gl);
            DrawnTriangles += cell.Mesh.TriangleCount;
            m_portions.Add(cell.Mesh.TriangleCount);
        }
        DrawnTriangles += m_particles.Draw(camera, eye);
    }

    /// <summary>Scenery comes into view and leaves it little by little, before the sky.</summary>
    private void DrawFading(in Matrix4x4 view, Vector3 eye)
    {
        if (m_fading.Count == 0)
        {
            return;
        }
        m_track.Use();
        SetLight(m_track, Light, eye);
        m_track.Set("uView", view);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        for (int i = m_fading.Count - 1; i >= 0; i--)
        {
            m_track.Set("uAlpha", m_fading[i].Opacity);
            m_fading[i].Mesh.Draw(Gl);
            DrawnTriangles += m_fading[i].Mesh.TriangleCount;
        }
        Gl.Disable(EnableCap.Blend);
        m_fading.Clear();
    }

    /// <summary>Draws solid things, and notes those that let something through for later.</summary>
    private void DrawThings(Camera camera, in Matrix4x4 view, Vector3 eye)
    {
        FindPlanes(view);
        Surface.Use();
        SetLight(Surface, m_racerLight, eye);
        Surface.Set("uView", view);
        foreach (MeshRenderer thing in MeshRenderer.All)
        {
            Matrix4x4 place = thing.Transform.LocalToWorld;
            float distance = Vector3.Distance(eye, place.Translation) / Quality.Preset.DetailDistance, opacity = thing.Opacity;
            if (opacity <= 0 || distance > thing.CullDistance || !camera.Sees(thing.SceneObject, distance) || thing.MeshAt(distance) is not { } mesh || !IsInView(Vector3.Transform(mesh.Bounds.Centre, place), new Vector3(mesh.Bounds.Extents.Length() * thing.Transform.LossyScale.Length() / 1.7f)))
            {
                continue;
            }
            if (opacity < 1)
            {
                m_sorted.Add(new SortedThing(thing, mesh, distance * Quality.Preset.DetailDistance));
                continue;
            }
            thing.SetSeen();
            DrawThing(thing, mesh);
        }
    }

    private void DrawThing(MeshRenderer thing, Mesh mesh)
    {
        SurfaceLook look = thing.Look;
        Shader surface = Surface;
        surface.Set("uModel", thing.Transform.LocalToWorld);
        surface.Set("uTint", thing.Tint * look.Colour.AsVector3());
        surface.Set("uAlpha", thing.Opacity);
        surface.Set("uRim", Light.Rim + look.Fresnel);
        surface.Set("uGlow", look.Glow);
        mesh.Draw(Gl);
        DrawnTriangles += mesh.TriangleCount;
    }

    /// <summary>Moving things throw their coarse mesh, squashed along the sun, onto the road; the stencil keeps it from darkening twice.</summary>
    private void DrawFlatShadows(Camera camera, in Matrix4x4 view, Vector3 eye)
    {
        m_flat.Use();
        m_flat.Set("uView", view);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(BlendingFactor.Zero, BlendingFactor.SrcColor);
        Gl.Enable(EnableCap.StencilTest);
        Gl.StencilFunc(StencilFunction.Equal, 0, 255);
        Gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Incr);
        Gl.DepthMask(false);
        Vector3 sun = Light.ToSun;
        (float fadeFrom, float fadeOver) = Quality.ShadowFade;
        float reach = Math.Min(Quality.Shadows.FlatReach, fadeFrom + fadeOver);
        foreach (MeshRenderer thing in MeshRenderer.All)
        {
            if (thing.Opacity >= 1 && thing.ShadowMesh is { } mesh && Vector3.Distance(eye, thing.Transform.Position) is var distance && distance < reach && camera.Sees(thing.SceneObject, 0))
            {
                m_flat.Set("uColour", Vector4.Lerp(s_flatShadow, Vector4.One, Math.Max(0, distance - fadeFrom) / Math.Max(fadeOver, 0.01f)));
                float h = thing.GroundHeight + 0.03f;
                var flat = new Matrix4x4(1, 0, 0, 0, -sun.X / sun.Y, 0, -sun.Z / sun.Y, 0, 0, 0, 1, 0, h * sun.X / sun.Y, h, h * sun.Z / sun.Y, 1);
                m_flat.Set("uModel", thing.Transform.LocalToWorld * flat);
                Gl.Disable(EnableCap.CullFace);
                mesh.Draw(Gl);
                Gl.Enable(EnableCap.CullFace);
            }
        }
        Gl.DepthMask(true);
        Gl.Disable(EnableCap.StencilTest);
        Gl.Disable(EnableCap.Blend);
    }

    private void DrawSky(Camera camera, Vector3 eye)
    {
        bool isPlain = Light.SkyShape.Z <= 0 && Vector3.Dot(camera.Transform.Forward, Light.ToSun) < SunAside;
        Matrix4x4 turned = camera.View;
        turned.Translation = default;
        turned *= camera.Projection;
        Gl.Disable(EnableCap.CullFace);
        if (!m_areSkiesKnown)
        {
            DrawDome(isPlain ? m_sky : m_plainSky, turned, eye);             // a shader's first use takes long: better now than when the sun comes into view
            m_areSkiesKnown = true;
        }
        DrawDome(isPlain ? m_plainSky : m_sky, turned, eye);
        Gl.Enable(EnableCap.CullFace);
        if (EngineObject.IsAlive(Backdrop))
        {
            m_backdrop.Use();
            SetLight(m_backdrop, Light, eye);
            m_backdrop.Set("uView", turned);
            Backdrop!.Draw(Gl);
        }
    }

    private void DrawDome(Shader sky, in Matrix4x4 turned, Vector3 eye)
    {
        sky.Use();
        SetLight(sky, Light, eye);
        sky.Set("uView", turned);
        sky.Set("uZenith", Light.Zenith * Light.Zenith);
        sky.Set("uMiddle", Light.Middle * Light.Middle);
        sky.Set("uHorizon", Light.Horizon * Light.Horizon);
        sky.Set("uDisc", Light.Disc * Light.Disc);
        sky.Set("uSkyShape", Light.SkyShape);
        sky.Set("uStars", StarRotation);
        m_dome.Draw(Gl);
    }

    private void SetLight(Shader shader, SceneLight light, Vector3 eye)
    {
        light.SetOn(shader, eye);
        shader.Set("uToShadow", m_shadows.ToShadow);
        shader.Set("uShadow", 0);
    }

    /// <summary>The planes left, right, below, above and before the camera; their normals point into view.</summary>
    private void FindPlanes(in Matrix4x4 m)
    {
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        (m_planes[0], m_planes[1], m_planes[2], m_planes[3], m_planes[4]) = (w + x, w - x, w + y, w - y, w + z);
    }

    private bool IsInView(Vector3 centre, Vector3 extents)
    {
        foreach (Vector4 plane in m_planes)
        {
            var normal = new Vector3(plane.X, plane.Y, plane.Z);
            if (Vector3.Dot(normal, centre) + plane.W + Vector3.Dot(Vector3.Abs(normal), extents) < 0)
            {
                return false;
            }
        }
        return true;
    }
}
