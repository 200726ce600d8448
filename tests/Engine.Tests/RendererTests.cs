/*
 * Renders small scenes into an offscreen window and compares them as short strings of colour
 * letters. The constructor sets up a host, a window, a renderer and a camera; Add puts a component
 * into the scene, and Row draws it, reads the pixels back and turns four of them into letters.
 * Whatever the scene renderer does not draw, such as canvases or a PictureRow, is handed to Row as
 * a second drawing step. The canvas tests read their objects from XML and run a host frame before
 * they look at the result.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Each kind of renderer is drawn without a display, and its pixels are looked at.</summary>
public sealed class RendererTests : IDisposable
{
    private const int Width = 640;
    private const int Height = 360;

    /// <summary>
    /// Row only tells whether a channel is above 128, so the light should leave pure colours as
    /// they are: no fog shape and an exposure of 1.
    /// </summary>
    private static readonly SceneLight s_plain = new() { FogShape = default, Exposure = 1 };

    private readonly GameHost m_host = new();
    private readonly Window m_window = new("test", Width, Height, offscreen: true);
    private readonly SceneRenderer m_renderer;
    private readonly Camera m_camera;

    /// <summary>
    /// The camera stands at z -5 and looks along +z. With an orthographic size of 1 it sees heights
    /// from -1 to 1, so 360 pixels make 180 for a metre, and the width reaches about 1.78 metres to
    /// each side.
    /// </summary>
    public RendererTests()
    {
        m_renderer = new SceneRenderer(m_window.Gl, m_window.IsSoftware) { Light = s_plain };
        m_camera = new SceneObject("camera").AddComponent<Camera>();
        (m_camera.Orthographic, m_camera.OrthographicSize, m_camera.ClearMode) = (true, 1, ClearMode.SolidColour);
        m_camera.Transform.Position = new Vector3(0, 0, -5);
    }

    public void Dispose()
    {
        // The host goes first, with the scene objects in it. The renderer was built on the
        // window's Gl, so the window has to go last.
        m_host.Dispose();
        m_renderer.Dispose();
        m_window.Dispose();
    }

    [Fact]
    public void A_line_runs_through_its_points()
    {
        LineRenderer line = Add<LineRenderer>();
        (line.Colour, line.Width) = (new Colour(1, 0, 0), 0.4f);
        Assert.Equal("....", Row(0));
        line.SetPoints([new Vector3(-0.5f, 0, 0), new Vector3(0.5f, 0, 0)]);
        // The samples at -0.25 and 0.25 lie on the line, those at -0.75 and 0.75 beyond its ends.
        // A width of 0.4 reaches 0.2 up and down, so the row at 0.5 stays black.
        Assert.Equal(".rr.", Row(0));
        Assert.Equal("....", Row(0.5f));
    }

    [Fact]
    public void A_trail_lies_where_its_object_went_until_it_fades()
    {
        TrailRenderer trail = Add<TrailRenderer>();
        (trail.Colour, trail.Width, trail.Seconds, trail.Emitting, trail.FacesEye) = (new Colour(0, 0, 1), 0.4f, 1, true, true);
        trail.Transform.Position = new Vector3(-0.5f, 0, 0);
        // A frame has to run at each place, so that the trail takes note of it; two places make a
        // stretch to draw.
        m_host.RunFrame(0.1);
        trail.Transform.Position = new Vector3(0.5f, 0, 0);
        m_host.RunFrame(0.1);
        Assert.Equal(".bb.", Row(0));
        trail.Emitting = false;
        // Three frames of 0.3 seconds bring the oldest part of the trail to an age of about 1
        // second, its value of Seconds.
        m_host.RunFrame(0.3);
        m_host.RunFrame(0.3);
        m_host.RunFrame(0.3);
        Assert.Equal("....", Row(0));
    }

    [Fact]
    public void A_sprite_and_a_texture_stand_upright()
    {
        // Two pixels of four bytes, the upper one first: red must come out on top, just as in the
        // drawing.
        byte[] redOverGreen = [255, 0, 0, 255, 0, 255, 0, 255];
        SpriteRenderer sprite = Add<SpriteRenderer>();
        (sprite.Sprite, sprite.PixelsPerUnit) = (Sprite.FromDrawing(new Vector2(100), canvas =>
        {
            canvas.Clear(new SkiaSharp.SKColor(0, 255, 0));
            canvas.DrawRect(0, 0, 100, 50, new SkiaSharp.SKPaint { Color = new SkiaSharp.SKColor(255, 0, 0) });
        }), 100);
        Assert.Equal((".rr.", ".gg."), (Row(0.25f), Row(-0.25f)));
        sprite.Material.Texture = new Texture(1, 2, redOverGreen);
        Assert.Equal((".rr.", ".gg."), (Row(0.4f), Row(-0.4f)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(500)]                                                       // packed by now
    public void A_finished_picture_looks_as_it_came_however_it_is_kept(int milliseconds)
    {
        // The first 5000 pixels are 50 rows of 100, so the upper half is red. At 100 pixels per
        // unit the sprite is one metre wide and covers only the two middle samples.
        byte[] pixels = [.. Enumerable.Range(0, 100 * 100).SelectMany(static i => i < 5000 ? new byte[] { 255, 0, 0, 255 } : [0, 255, 0, 255])];
        SpriteRenderer sprite = Add<SpriteRenderer>();
        (sprite.Sprite, sprite.PixelsPerUnit) = (Sprite.FromPixels(pixels, 100, 100), 100);
        Thread.Sleep(milliseconds);
        Assert.Equal((".rr.", ".gg."), (Row(0.25f), Row(-0.25f)));
    }

    [Fact]
    public void A_skinned_mesh_follows_its_blend_shapes_and_bones()
    {
        Mesh square = Square(), wide = Square(2);
        SkinnedMeshRenderer skinned = Add<SkinnedMeshRenderer>();
        var bone = new SceneObject("bone");
        // One bone carries each vertex with full weight and an identity matrix, so the mesh moves
        // exactly as the bone does.
        skinned.Mesh = new Mesh(square.Vertices, square.Triangles)
        {
            BlendShapes = [BlendShape.Between("wide", square.Vertices, wide.Vertices)],
            Skin = new Skin([Matrix4x4.Identity], [.. square.Vertices.Select(_ => new BoneWeights(0, 1))]),
        };
        skinned.Bones = [bone.Transform];
        Assert.Equal(".ww.", Row(0));
        // 100 stands for the whole blend shape: the square grows from 1 to 2 metres and reaches
        // all four samples.
        skinned.SetBlendShapeWeight(0, 100);
        Assert.Equal("wwww", Row(0));
        // The widened square now goes from 0 to 2, which leaves the two samples on the left black.
        // Shape and bone work together here.
        bone.Transform.Position = new Vector3(1, 0, 0);
        Assert.Equal("..ww", Row(0));
    }

    [Fact]
    public void Material_and_property_block_change_a_surface()
    {
        var shared = new Material { Colour = new Colour(1, 0, 0) };
        MeshRenderer left = Add<MeshRenderer>(new Vector3(-0.5f, 0, 0)), right = Add<MeshRenderer>(new Vector3(0.5f, 0, 0));
        (left.Mesh, right.Mesh, left.SharedMaterial, right.SharedMaterial) = (Square(), Square(), shared, shared);
        Assert.Equal("rrrr", Row(0));
        var block = new PropertyBlock();
        // The block colours the left square alone; the right one shares its material and stays
        // red.
        block.SetColour("_color", new Colour(0, 1, 0));
        left.SetPropertyBlock(block);
        Assert.Equal("ggrr", Row(0));
        left.SetPropertyBlock(null);
        // Reading Material gives the right square a material of its own, so the change leaves the
        // shared one, and with it the left square, as it was.
        right.Material.SetFloat("_AlphaV", 0);
        Assert.Equal("rr..", Row(0));
        Assert.Same(shared, left.SharedMaterial);
    }

    [Fact]
    public void A_world_drawn_smaller_still_fills_the_window()
    {
        LineRenderer line = Add<LineRenderer>();
        (line.Colour, line.Width) = (new Colour(1, 0, 0), 0.4f);
        line.SetPoints([new Vector3(-0.5f, 0, 0), new Vector3(0.5f, 0, 0)]);
        // Draws first, into 16 by 16 pixels, so that a size left over from it would show in the
        // main camera's picture.
        Camera mirror = new SceneObject("mirror").AddComponent<Camera>();
        (mirror.Order, mirror.TargetTexture, mirror.ClearMode) = (-1, new RenderTexture(16, 16), ClearMode.SolidColour);
        try
        {
            Quality.ResolutionScale = 0.3f;
            Assert.Equal((".rr.", "...."), (Row(0), Row(0.5f)));
        }
        finally
        {
            // The scale is static and must be set back even if the assert fails, or later tests
            // would draw at 0.3.
            Quality.ResolutionScale = 1;
        }
        Assert.Equal((".rr.", "...."), (Row(0), Row(0.5f)));
    }

    [Fact]
    public void Sheer_things_are_drawn_by_layer_then_order_then_distance()
    {
        LineRenderer near = Stripe(new Colour(1, 0, 0), -1), far = Stripe(new Colour(0, 0, 1), 1);
        Assert.Equal("rrrr", Row(0));
        // The order outweighs the distance, so the far stripe is now drawn last and covers the
        // near one.
        far.SortingOrder = 1;
        Assert.Equal("bbbb", Row(0));
        // The layer outweighs the order, so red is on top again although blue keeps its order of
        // 1.
        near.SortingLayer = new SortingLayer(1);
        Assert.Equal("rrrr", Row(0));

        LineRenderer Stripe(Colour colour, float z)
        {
            LineRenderer line = Add<LineRenderer>(new Vector3(0, 0, z));
            line.Colour = colour;
            line.SetPoints([new Vector3(-1, 0, z), new Vector3(1, 0, z)]);
            return line;
        }
    }

    [Fact]
    public void Cameras_share_the_picture_by_order_viewport_and_layer()
    {
        MeshRenderer thing = Add<MeshRenderer>();
        (thing.Mesh, thing.SceneObject.Layer) = (Square(2), 3);
        Camera second = new SceneObject("second").AddComponent<Camera>();
        (second.Order, second.Orthographic, second.ClearMode, second.LayerMask) = (1, true, ClearMode.DepthOnly, 0);
        second.Viewport = new Rect(0.5f, 0, 0.5f, 1);
        // The second camera comes later but sees no layer and clears only depth, so the first
        // picture stays whole.
        Assert.Equal("wwww", Row(0));
        (second.ClearMode, second.Background) = (ClearMode.SolidColour, new Colour(0, 0, 1));
        Assert.Equal("wwbb", Row(0));
        // Now it draws first, and the main camera clears the whole window over its blue half.
        second.Order = -1;
        Assert.Equal("wwww", Row(0));
        // Takes layer 3, and so the square, out of the main camera's sight. As it no longer clears
        // colour either, the blue half of the earlier camera stays visible.
        m_camera.LayerMask = ~(1 << 3);
        m_camera.ClearMode = ClearMode.DepthOnly;
        Assert.Equal("..bb", Row(0));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_camera_draws_into_a_texture_that_others_show(int samples)
    {
        Add<MeshRenderer>().Mesh = Square();
        var texture = new RenderTexture(32, 32, samples);
        m_camera.TargetTexture = texture;
        m_camera.Background = Colour.Clear;
        Assert.Equal("....", Row(0));
        byte[] pixels = texture.ReadPixels();
        // Looks at alpha only: the first pixel is a corner, which keeps the clear background, and
        // row 16, column 16 lies in the middle, on the square.
        Assert.Equal((0, 255), (pixels[3], pixels[(((16 * 32) + 16) * 4) + 3]));
        Assert.NotSame(m_camera, Camera.Main);

        Screen.SetSize(Width, Height);
        ComponentTypes.Register(typeof(Crooked).Assembly);                  // the picture bears elements that fail
        new SceneReader("test", _ => null).Read(System.Xml.Linq.XElement.Parse("""
            <Scene><Object><Canvas referenceSize="640 360"/><Object rect="centre 360x360"><RawImage/><Crooked/></Object></Object></Scene>
            """, System.Xml.Linq.LoadOptions.SetLineInfo));
        Scenes.FindComponent<RawImage>()!.Texture = texture;
        m_host.RunFrame(0.02);
        var canvases = new CanvasRenderer(m_window.Gl);
        // The image is 360 pixels wide in the middle of 640, so it spans one metre to each side.
        // The square in the texture fills its middle half and covers the two inner samples.
        Assert.Equal(".ww.", Row(0, () => canvases.Draw(Width, Height)));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Places_go_from_the_world_to_the_screen_and_back(bool orthographic, bool mirrored)
    {
        (m_camera.Orthographic, m_camera.IsMirrored, m_camera.Viewport) = (orthographic, mirrored, new Rect(0.5f, 0, 0.5f, 1));
        m_camera.Transform.LocalEulerAngles = new Vector3(10, 30, 5);
        Vector3 place = m_camera.Transform.TransformPoint(new Vector3(0.2f, 0.5f, 7)), screen = m_camera.WorldToScreen(place);

        Assert.Equal(7, screen.Z, 1e-3f);
        // The viewport is the right half of the window, so its middle is at 480, three quarters of
        // the width. The place lies 0.2 to the camera's right and comes out beyond that, or before
        // it if mirrored.
        Assert.Equal(!mirrored, screen.X > Width * 0.75f);
        Assert.Equal(0, Vector3.Distance(place, m_camera.ScreenToWorld(screen)), 1e-3f);
        Ray ray = m_camera.ScreenPointToRay(new Vector2(screen.X, screen.Y));
        // The cross product is zero only if the place lies on the line of the ray.
        Assert.Equal(0, Vector3.Cross(place - ray.Origin, ray.Direction).Length(), 1e-3f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_canvas_before_a_camera_fills_what_it_sees_and_is_touched_there(bool orthographic)
    {
        ComponentTypes.Register(typeof(Greying).Assembly);
        var canvases = new CanvasRenderer(m_window.Gl);
        Camera menu = new SceneObject("menu").AddComponent<Camera>();
        (menu.Orthographic, menu.OrthographicSize, menu.Order, menu.ClearMode, menu.Viewport) = (orthographic, 5, 1, ClearMode.DepthOnly, new Rect(0, 0, 1, 1));
        menu.Transform.SetPositionAndRotation(new Vector3(100, 20, 3), Maths.Euler(0, 90, 0));
        new SceneReader("test", _ => null).Read(System.Xml.Linq.XElement.Parse("""
            <Scene><Object><Canvas mode="Camera" referenceSize="640 360"/><Object rect="left 320x*"><Image colour="#0000FF"/></Object>
              <Object rect="right 240x*"><Image colour="#0000FF"/><Greying/></Object></Object></Scene>
            """, System.Xml.Linq.LoadOptions.SetLineInfo));
        Canvas canvas = Scenes.FindComponent<Canvas>()!;
        (canvas.WorldCamera, canvas.PlaneDistance) = (menu, 4);
        m_host.RunFrame(0.02);

        // The left image covers x 0 to 320 and the right one 400 to 640, while the samples lie at
        // 185, 275, 365 and 455. The third falls into the gap, and the fourth is white although
        // its image is blue, because Greying changed it.
        Assert.Equal("bb.w", Row(0, () => canvases.Draw(Width, Height)));
        // Turned by 90 degrees, the camera looks along +x, so a plane distance of 4 leads from x
        // 100 to 104.
        Assert.Equal(new Vector3(104, 20, 3), canvas.Transform.Position);
        var image = (RectTransform)canvas.Transform.Children[0];
        Assert.Same(image.SceneObject, EventSystem.Raycast(new Vector2(300, 200)));
        Assert.Null(EventSystem.Raycast(new Vector2(330, 200)));
        // The image's own origin is the middle of its left edge: 300 pixels from the left stay
        // 300, and 200 lies 20 above the middle of 360.
        Assert.Equal(0, Vector2.Distance(new Vector2(300, 20), image.FromScreen(new Vector2(300, 200))), 0.1f);
    }

    [Fact]
    public void An_interface_that_stands_still_lies_over_a_moving_world_and_under_what_moves()
    {
        var canvases = new CanvasRenderer(m_window.Gl, keepsPicture: true);
        LineRenderer line = Add<LineRenderer>();
        (line.Colour, line.Width) = (new Colour(1, 0, 0), 0.4f);
        new SceneReader("test", _ => null).Read(System.Xml.Linq.XElement.Parse("""
            <Scene>
              <Object><Canvas referenceSize="640 360"/><Object rect="left 320x*"><Image colour="#0000FF"/></Object></Object>
              <Object><Canvas referenceSize="640 360" order="1"/><Object rect="right 240x*"><Image/></Object></Object>
            </Scene>
            """, System.Xml.Linq.LoadOptions.SetLineInfo));
        var images = new List<Image>();
        Scenes.FindComponents(includeInactive: false, images);
        (Image still, Image moving) = (images.Single(image => image.Colour != Colour.White), images.Single(image => image.Colour == Colour.White));
        m_host.RunFrame(0.02);

        // The world behind changes between the calls while the first canvas stays as it is. The
        // line must show in the gap between the images and vanish again, so it must not be kept
        // along with the interface.
        Assert.Equal(["bb.w", "bbrw", "bb.w"], [See(null), See(0.25f), See(null)]);
        // A change to the still canvas must replace its kept picture, even after many frames of
        // rest.
        still.Colour = new Colour(0, 1, 0);
        Assert.Equal(["ggrw", "gg.w"], [See(0.25f), See(null)]);

        string See(float? place)
        {
            line.SetPoints(place is { } x ? [new Vector3(x - 0.1f, 0, 0), new Vector3(x + 0.1f, 0, 0)] : []);
            // Sixty rounds in which only one canvas is marked as changed give the renderer time to
            // tell the moving one from the still one.
            for (int i = 0; i < 60; i++)
            {
                moving.SetDirty();
                canvases.Prepare(Width, Height);
            }
            return Row(0, () => canvases.Draw(Width, Height));
        }
    }

    private static T Add<T>(Vector3 place = default) where T : Component, new()
    {
        var made = new SceneObject(typeof(T).Name);
        made.Transform.Position = place;
        return made.AddComponent<T>();
    }

    /// <summary>A square of one metre that faces the camera and shines white.</summary>
    private static Mesh Square(float width = 1)
    {
        // The normal points to -z, towards the camera, and the width stretches x alone: Square(2)
        // goes from -1 to 1 but keeps its height of 1.
        MeshVertex Corner(float x, float y) => new(new Vector3(x * width, y, 0), -Vector3.UnitZ, Vector3.One, (byte)Finish.Glow);
        return new Mesh([Corner(-0.5f, -0.5f), Corner(-0.5f, 0.5f), Corner(0.5f, 0.5f), Corner(0.5f, -0.5f)], [0, 1, 2, 0, 2, 3]);
    }

    [Theory]
    [InlineData(0.5f, "rrgg")]
    [InlineData(-0.5f, "ggrr")]
    [InlineData(1, "rrrr")]
    [InlineData(0.0001f, "gggg")]
    [InlineData(-0.0001f, "gggg")]
    public void An_earlier_picture_is_seen_where_the_present_one_stands_aside(float shift, string seen)
    {
        using var row = new PictureRow(m_window.Gl);
        m_camera.Background = new Colour(1, 0, 0);
        // The red picture is drawn only after this call, so it is the row.Draw within the next Row
        // that takes it.
        row.Keep();
        Assert.Equal("rrrr", Row(0, () => row.Draw(Width, Height)));
        (m_camera.Background, row.Shift) = (new Colour(0, 1, 0), shift);
        // A shift of 0.5 moves the present picture half a window to the right and uncovers red on
        // the left; a negative one does the reverse. 0.0001 of 640 pixels is less than a pixel and
        // counts as no shift.
        Assert.Equal(seen, Row(0, () => row.Draw(Width, Height)));
        row.Forget();
        // After a visible shift the row stays in use for one more drawing, which puts the present
        // picture back in place.
        Assert.Equal(seen != "gggg", row.IsInUse);                          // else the window would go on showing it
        Assert.Equal("gggg", Row(0, () => row.Draw(Width, Height)));
        Assert.False(row.IsInUse);
    }

    /// <summary>The colours a quarter and three quarters of a metre to both sides, at a height from -1 to 1: a letter for each, a dot for black.</summary>
    private string Row(float height, Action? drawMore = null)
    {
        m_renderer.Draw(Width, Height);
        drawMore?.Invoke();
        byte[] picture = m_window.ReadPicture();
        // The picture's top row comes first, so height 1 is row 0 and height 0 is row 179.
        int y = (int)((1 - height) / 2 * (Height - 1));
        return string.Concat(new[] { -0.75f, -0.25f, 0.25f, 0.75f }.Select(x =>
        {
            // One metre is half the height, 180 pixels, counted from the middle column: x -0.75
            // gives 320 - 135 = 185. Each pixel has four bytes, in the order blue, green, red.
            int at = ((y * Width) + (Width / 2) + (int)(x * Height / 2)) * 4;
            return (picture[at + 2] > 128, picture[at + 1] > 128, picture[at] > 128) switch
            {
                (true, true, true) => 'w',
                (true, false, false) => 'r',
                (false, true, false) => 'g',
                (false, false, true) => 'b',
                (false, false, false) => '.',
                _ => '?',
            };
        }));
    }
}

/// <summary>Turns a graphic to a bright grey.</summary>
public sealed class Greying : Component, IMeshModifier
{
    public void ModifyMesh(UiMesh mesh)
    {
        // Goes by index because each vertex is replaced by a changed copy that has to be written
        // back to its place.
        for (int i = 0; i < mesh.Vertices.Count; i++)
        {
            mesh.Vertices[i] = mesh.Vertices[i] with { Tone = new Vector2(1, 8) };
        }
    }
}
