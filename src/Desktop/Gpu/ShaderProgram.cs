using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Desktop.Gpu;

/// <summary>A shader program, put together from the files in Shaders, with its values by name.</summary>
sealed unsafe class ShaderProgram : IDisposable
{
    readonly Dictionary<string, int> places = [];
    readonly uint id;

    public ShaderProgram(string vertexFile, string fragmentFile, params string[] defines)
    {
        var start = "#version 330\n" + string.Concat(defines.Select(define => $"#define {define}\n"));
        id = Load(start + Text(vertexFile), start + Text("air.glsl") + Text(fragmentFile));
        if (id == 0 || id == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException($"The graphics driver refuses {vertexFile} and {fragmentFile}.");
    }

    public void Use() => Rlgl.EnableShader(id);

    public void Set(string name, float value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Float, 1);
    public void Set(string name, int value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Int, 1);
    public void Set(string name, Vector2 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec2, 1);
    public void Set(string name, Vector3 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec3, 1);
    public void Set(string name, Vector4 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec4, 1);

    /// <summary>The matrix transforms rows, as those of System.Numerics do.</summary>
    public void Set(string name, in Matrix4x4 value) => Rlgl.SetUniformMatrix(Place(name), Matrix4x4.Transpose(value));

    public void SetTexture(string name, int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Set(name, slot);
        Rlgl.ActiveTextureSlot(0);
    }

    int Place(string name)
    {
        if (!places.TryGetValue(name, out var place))
            fixed (byte* text = Encoding.ASCII.GetBytes(name + '\0'))
                places[name] = place = Rlgl.GetLocationUniform(id, (sbyte*)text);
        return place;
    }

    static uint Load(string vertex, string fragment)
    {
        fixed (byte* first = Encoding.ASCII.GetBytes(vertex + '\0'), second = Encoding.ASCII.GetBytes(fragment + '\0'))
            return Rlgl.LoadShaderCode((sbyte*)first, (sbyte*)second);
    }

    static string Text(string file)
    {
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(file) ?? throw new FileNotFoundException($"The program holds no {file}.");
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    public void Dispose() => Rlgl.UnloadShaderProgram(id);
}
