using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws all soft effects in one go.</summary>
internal sealed class EffectRenderer(GL gl)
{
    private readonly Shader m_shader = new(gl, "effect.vert", "effect.frag");
    private readonly DynamicMesh m_mesh = new(gl);

    public int Draw(Camera camera, in Matrix4x4 view, SceneLight light, Vector3 eye)
    {
        m_mesh.Clear();
        foreach (SoftEffect effect in SoftEffect.All)
        {
            if (camera.Sees(effect.SceneObject, 0))
            {
                effect.AddTo(m_mesh, eye);
            }
        }
        if (m_mesh.Triangles.Count == 0)
        {
            return 0;
        }
        m_shader.Use();
        m_shader.Set("uView", view);
        light.SetOn(m_shader, eye);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false);
        int triangles = m_mesh.Draw();
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        return triangles;
    }
}
