using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Keeps the card's driver from holding what nobody needs.</summary>
internal static class GraphicsMemory
{
    private const int Drafts = 8;

    /// <summary>
    /// A card that is computed keeps what it drew with until it draws again in the same one of its drafts. A pixel in each of them frees the
    /// texture now, which may have 32 MB.
    /// </summary>
    public static void DeleteTexture(GL gl, uint texture)
    {
        if (texture == 0)
        {
            return;
        }
        gl.DeleteTexture(texture);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(0, 0, 1, 1);
        for (int i = 0; i < Drafts; i++)
        {
            gl.Clear(ClearBufferMask.StencilBufferBit);
            gl.Flush();
        }
        gl.Disable(EnableCap.ScissorTest);
        gl.Finish();                                                        // or the next picture would be drawn in one that is seldom used again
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
