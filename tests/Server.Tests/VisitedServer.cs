using Tarvo.Enums;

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
        // whoever begins the game with others
        m_server.Accounts.All.Single().State.CharacterLoadouts![0]!.CharacterSlots =
            [new() { Type = CharacterSlot.Slot1, Character = Characters.Zephro }, new() { Type = CharacterSlot.Slot2, Character = Characters.Flimmo }, new() { Type = CharacterSlot.Slot3, Character = Characters.Pimblet }];
    }

    public async ValueTask DisposeAsync()
    {
        m_anna.Dispose();
        await m_server.DisposeAsync();
        m_folder.Dispose();
        GC.SuppressFinalize(this);
    }
}
