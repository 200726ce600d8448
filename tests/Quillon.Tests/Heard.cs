namespace Quillon.Tests;

/// <summary>Collects what is logged while a test runs, in place of the console.</summary>
internal sealed class Heard : IDisposable
{
    public Heard()
    {
        Log.ToConsole = false;
        Log.Written += Hear;
    }

    public List<string> Lines { get; } = [];

    public void Dispose() => Log.Written -= Hear;

    private void Hear(LogLine line) => Lines.Add(line.Text);
}
