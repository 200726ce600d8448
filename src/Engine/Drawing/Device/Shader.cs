using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A program on the graphics card, made of a vertex and a fragment file.</summary>
internal sealed unsafe class Shader
{
    private readonly GL m_gl;
    private readonly uint m_program;
    private readonly string m_shared;
    private readonly Dictionary<string, int> m_places = [];

    /// <summary>Builds the program.</summary>
    /// <param name="gl">The card.</param>
    /// <param name="vertex">The vertex file.</param>
    /// <param name="fragment">The fragment file.</param>
    /// <param name="shared">A file that both build on.</param>
    public Shader(GL gl, string vertex, string fragment, string? shared = null)
    {
        m_gl = gl;
        m_shared = ReadText("common.glsl") + (shared is null ? "" : ReadText(shared));
        m_program = gl.CreateProgram();
        uint[] parts = [Compile(ShaderType.VertexShader, vertex), Compile(ShaderType.FragmentShader, fragment)];
        gl.LinkProgram(m_program);
        if (gl.GetProgram(m_program, ProgramPropertyARB.LinkStatus) == 0)
        {
            throw new InvalidOperationException($"{vertex} and {fragment}: {gl.GetProgramInfoLog(m_program)}");
        }
        foreach (uint part in parts)
        {
            gl.DetachShader(m_program, part);                              // or the card keeps its text and its first draft with the program
            gl.DeleteShader(part);
        }
    }

    public void Use() => m_gl.UseProgram(m_program);

    public void Set(string name, in Matrix4x4 value)
    {
        fixed (Matrix4x4* pointer = &value)
        {
            m_gl.UniformMatrix4(Place(name), 1, false, (float*)pointer);
        }
    }

    public void Set(string name, Vector3 value) => m_gl.Uniform3(Place(name), value.X, value.Y, value.Z);

    public void Set(string name, Vector4 value) => m_gl.Uniform4(Place(name), value.X, value.Y, value.Z, value.W);

    public void Set(string name, float value) => m_gl.Uniform1(Place(name), value);

    public void Set(string name, int value) => m_gl.Uniform1(Place(name), value);

    private int Place(string name)
    {
        if (!m_places.TryGetValue(name, out int place))
        {
            m_places[name] = place = m_gl.GetUniformLocation(m_program, name);
        }
        return place;
    }

    private uint Compile(ShaderType type, string file)
    {
        uint shader = m_gl.CreateShader(type);
        m_gl.ShaderSource(shader, "#version 330 core\n" + m_shared + ReadText(file));
        m_gl.CompileShader(shader);
        if (m_gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
        {
            throw new InvalidOperationException($"{file}: {m_gl.GetShaderInfoLog(shader)}");
        }
        m_gl.AttachShader(m_program, shader);
        return shader;
    }

    private static string ReadText(string file)
    {
        using var reader = new StreamReader(typeof(Shader).Assembly.GetManifestResourceStream(file) ?? throw new FileNotFoundException(file));
        return reader.ReadToEnd();
    }
}
