namespace Server.Tests;

/// <summary>A server with one player, new for each test.</summary>
public abstract class VisitedServer : IAsyncLifetime
{
    private readonly TemporaryFolder m_folder = new();

    private protected GameServer m_server = null!;
    private protected Visitor m_anna = null!;

    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_folder.Path, seed: 1);
        m_anna = await Visitor.Enter(m_server, "Anna");
    }

    public async ValueTask DisposeAsync()
    {
        m_anna.Dispose();
        await m_server.DisposeAsync();
        m_folder.Dispose();
        GC.SuppressFinalize(this);
    }
}
