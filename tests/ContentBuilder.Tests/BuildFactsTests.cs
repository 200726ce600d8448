using ContentBuilder.Kinds;
using Engine;
using Quillon;

namespace ContentBuilder.Tests;

public sealed class BuildFactsTests : IDisposable
{
    private readonly string m_shippedBefore = Paths.Shipped;

    public void Dispose() => Paths.Shipped = m_shippedBefore;

    [Fact]
    public void The_game_reads_what_its_build_wrote_about_itself()
    {
        Paths.Shipped = Directory.CreateTempSubdirectory().FullName;
        Assert.Null(BuildMetaData.Create().GetValue("Version"));
        new BuildFacts().Build("", Paths.Shipped);
        var facts = BuildMetaData.Create();
        Assert.Equal((typeof(BuildMetaData).Assembly.GetName().Version!.ToString(3), null), (facts.GetValue("Version"), facts.GetValue("Weather")));
        Directory.Delete(Paths.Shipped, recursive: true);
    }
}
