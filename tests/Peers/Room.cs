using Protocol;
using RaceServerAPI;

namespace Peers;

/// <summary>The server's only lobby: one player opens it, another one finds it, and the race begins when the first wants it to.</summary>
internal sealed class Room(Func<string> raceUrl)
{
    private readonly List<(Link Link, string Name)> m_guests = [];
    private readonly List<Link> m_seekers = [];
    private string? m_track;

    public void Handle(Link link, int messageId, ref NetworkBuffer buffer, long now)
    {
        switch (messageId)
        {
            case LobbyCreate.ID:
                LobbyCreate room = LobbyCreate.decode(ref buffer);
                m_track = room.Track;
                Enter(link, room.Player!, now);
                m_seekers.ForEach(seeker => SendList(seeker, now));
                break;
            case LobbyGetList.ID when m_track is null:
                m_seekers.Add(link);
                break;
            case LobbyGetList.ID:
                SendList(link, now);
                break;
            case LobbyJoin.ID:
                Enter(link, LobbyJoin.decode(ref buffer).Player!, now);
                break;
            case LobbyStartGame.ID:
                for (int i = 0; i < m_guests.Count; i++)
                {
                    Send(m_guests[i].Link, new LobbyGameStartData { RaceId = "race", Host = raceUrl(), Token = $"{i}" }, now);
                }
                break;
        }
    }

    private void Enter(Link link, PlayerInformation player, long now)
    {
        m_guests.Add((link, player.Name ?? ""));
        LobbyPlayer[] players = [.. m_guests.Select(guest => new LobbyPlayer { Name = guest.Name })];
        m_guests.ForEach(guest => Send(guest.Link, new LobbyDetails { LobbyId = "1", Track = m_track, Players = players }, now));
    }

    private void SendList(Link link, long now)
    {
        byte[] info = new FrameWriter().Text(0, "1").Text(1, m_guests[0].Name).Text(2, m_track!).Number(3, m_guests.Count).ToArray();
        link.ToGame.Send(new FrameWriter(LobbyList.ID).Records(0, [info]).Number(2, 1).ToArray(), now, isUpdate: false);
    }

    private static void Send(Link link, EncodableMessage message, long now) => link.ToGame.Send(new FrameWriter(message.MessageId).Body(message).ToArray(), now, isUpdate: false);
}
