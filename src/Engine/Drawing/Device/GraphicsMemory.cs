using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Keeps the card's driver from holding what nobody needs.</summary>
internal static class GraphicsMemory
{
    private const int Drafts = 16;

    /// <summary>Some of the first ones after a texture has gone show so little that no draft waits for another.</summary>
    private const int PicturesToFree = 30;

    private static int s_pictures;

    /// <summary>Deletes a texture that may be large. Without a graphics card what it took is free a few pictures later.</summary>
    public static void DeleteTexture(GL gl, uint texture)
    {
        gl.DeleteTexture(texture);
        s_pictures = texture == 0 ? s_pictures : PicturesToFree;
    }

    /// <summary>
    /// To be called when a picture is drawn, but not yet shown. A card that is computed keeps the textures that it drew with, which may have 32 MB, until it
    /// draws again in the same one of its drafts, and begins with the first that is free. While it is still busy with the picture, a pixel in each of the
    /// others frees what was deleted. In the picture that deletes a texture shaders may still read it: each draft would hold it once more.
    /// </summary>
    public static void FreeTextures(GL gl)
    {
        if (s_pictures == 0)
        {
            return;
        }
        s_pictures--;
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(0, 0, 1, 1);
        for (int i = 0; i < Drafts; i++)
        {
            gl.Clear(ClearBufferMask.StencilBufferBit);
            gl.Flush();
        }
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Frees the 8 MB with which shaders are compiled; the next one has them made again. Not every card can be asked to.</summary>
    public static void ForgetCompiler(GL gl)
    {
        if (gl.Context.TryGetProcAddress("glReleaseShaderCompiler", out _))
        {
            gl.ReleaseShaderCompiler();
        }
    }
}
