using Protocol;
using RaceServerAPI;

namespace Server.Races;

/// <summary>
/// The race server's only lobby: one player opens it, others find it, and the race begins when the first wants it to. Nobody shows an account here, so nobody
/// races with what belongs to one, or for it.
/// </summary>
internal sealed class Room(RaceHost host)
{
    private const int DriversOfATeam = 3, MostGuests = 4;

    private readonly List<(Link Link, PlayerInformation Player)> m_guests = [];
    private readonly List<Link> m_seekers = [];
    private string m_track = "";

    public bool Contains(Link link) => m_seekers.Contains(link) || m_guests.Exists(guest => guest.Link == link);

    public void Handle(Link link, int messageId, ref NetworkBuffer buffer, long now)
    {
        m_guests.RemoveAll(guest => guest.Link.IsGone);
        m_seekers.RemoveAll(seeker => seeker.IsGone);
        switch (messageId)
        {
            case LobbyCreate.ID when m_guests.Count == 0:
                LobbyCreate room = LobbyCreate.decode(ref buffer);
                m_track = room.Track ?? "";
                Enter(link, room.Player, now);
                m_seekers.ForEach(seeker => SendList(seeker, now));
                break;
            case LobbyGetList.ID when !Contains(link):
                m_seekers.Add(link);
                if (m_guests.Count > 0)
                {
                    SendList(link, now);
                }
                break;
            case LobbyJoin.ID:
                Enter(link, LobbyJoin.decode(ref buffer).Player, now);
                break;
            case LobbyStartGame.ID when m_guests.Count > 0 && m_guests[0].Link == link:
                Start(now);
                break;
        }
    }

    private void Enter(Link link, PlayerInformation? player, long now)
    {
        if (m_guests.Count == MostGuests || m_guests.Exists(guest => guest.Link == link))
        {
            return;
        }
        m_seekers.Remove(link);
        m_guests.Add((link, player ?? new PlayerInformation()));
        LobbyPlayer[] players = [.. m_guests.Select(guest => new LobbyPlayer { Name = guest.Player.Name, Character = guest.Player.Character })];
        m_guests.ForEach(guest => guest.Link.Send(new LobbyDetails { LobbyId = "1", Track = m_track, Players = players }, now));
    }

    private void SendList(Link link, long now)
    {
        var info = new LobbyInfo { LobbyId = "1", Host = m_guests[0].Player.Name, Track = m_track, PlayerCount = m_guests.Count };
        link.Send(new LobbyList { Entries = [info], TotalCount = 1 }, now);
    }

    private void Start(long now)
    {
        RaceTeam[] teams = [.. m_guests.Select(guest => host.MakeTeam(0, guest.Player.Name, DriversOfATeam))];
        Race race = host.Open(new RaceSetup { Track = m_track, Teams = teams, Longest = host.Longest });
        for (int i = 0; i < teams.Length; i++)
        {
            m_guests[i].Link.Send(new LobbyGameStartData { RaceId = race.Setup.Id, Host = host.Url, Token = teams[i].Token }, now);
        }
        m_guests.Clear();
    }
}
