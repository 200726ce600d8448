namespace Corvane.Race.Net;

/// <summary>Starts race sessions, drives them each frame, and ends them.</summary>
[ExecutionOrder(-200)]
public sealed class SessionManager : ComponentSingleton<SessionManager>
{
    /// <summary>The race under way, or null.</summary>
    public static Session? CurrentSession => Instance?.Session;

    public Session? Session { get; private set; }

    /// <summary>Whether a computer driver takes the player's place in the race under way.</summary>
    public static bool PlayerIsAI { get; private set; }

    /// <summary>Begins a race without a server: it is in the state <see cref="Session.GameStateType.Loading"/> when this returns.</summary>
    public void StartLocalSession(LocalSetupData setupData)
    {
        EndSession();
        PlayerIsAI = !setupData.IncludeLocalPlayer;
        Session = new Session();
        Session.SetTrackDefinition(setupData.TrackDefinition);
        Session.Start(new ConnectionLocal(setupData, Session.Dispatcher));
    }

    public void EndSession()
    {
        Session?.Destroy();
        Session = null;
    }

    protected override void Update() => Session?.Update();

    protected override void OnApplicationQuit() => EndSession();
}
