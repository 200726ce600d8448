using System.Net;
using System.Net.Http.Json;

namespace Server.Tests;

/// <summary>What the game counts and who came by which way is kept at home, and read by nobody from elsewhere.</summary>
public sealed class SideDoorTests : IAsyncLifetime
{
    private readonly TemporaryFolder m_folder = new();
    private GameServer m_server = null!;
    private HttpClient m_client = null!;

    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_folder.Path);
        m_client = new HttpClient { BaseAddress = new Uri(m_server.Url) };
    }

    public async ValueTask DisposeAsync()
    {
        await EndServer();
        m_folder.Dispose();
    }

    [Fact]
    public async Task Events_become_lines_whatever_else_is_sent_and_a_full_file_makes_room()
    {
        string file = Path.Combine(m_folder.Path, "analytics.jsonl");
        foreach (object sent in new object[] { new[] { new { name = "race\nwon" }, new { name = "second" } }, "nonsense", new { }, Enumerable.Range(0, 100).Select(number => new { name = "many", number }) })
        {
            using HttpResponseMessage answer = await m_client.PostAsJsonAsync("/receiver", sent, TestContext.Current.CancellationToken);
            Assert.Equal("{}", await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
        }
        Assert.Equal(2 + 50, File.ReadAllLines(file).Length);
        using (FileStream full = File.OpenWrite(file))
        {
            full.SetLength(5 * 1024 * 1024);
        }
        await m_client.PostAsJsonAsync("/receiver", new[] { new { name = "next" } }, TestContext.Current.CancellationToken);
        Assert.Equal("""{"name":"next"}""", Assert.Single(File.ReadAllLines(file)));
        Assert.True(File.Exists(file + ".previous"));
    }

    [Fact]
    public async Task Events_that_come_again_are_kept_once_also_after_the_servers_next_start()
    {
        Assert.True((await Send(1, 2)).IsSuccessStatusCode);
        Assert.True((await Send(2, 3)).IsSuccessStatusCode);
        await EndServer();
        await InitializeAsync();
        Assert.True((await Send(3, 4, 1)).IsSuccessStatusCode);
        Assert.Equal(["""{"number":1}""", """{"number":2}""", """{"number":3}""", """{"number":4}"""], File.ReadAllLines(Path.Combine(m_folder.Path, "analytics.jsonl")));

        Task<HttpResponseMessage> Send(params int[] numbers) => m_client.PostAsJsonAsync("/receiver", numbers.Select(number => new { number }), TestContext.Current.CancellationToken);
    }

    [Theory]
    [InlineData("/info")]
    [InlineData("/games/..%2F.stamp")]
    [InlineData("/games/%2Fetc%2Fpasswd")]
    public async Task Without_a_catalogue_there_are_no_other_games_and_no_other_files(string path)
    {
        using HttpResponseMessage answer = await m_client.GetAsync(path, TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
    }

    private async Task EndServer()
    {
        m_client.Dispose();
        await m_server.DisposeAsync();
    }
}
