namespace Quillon.Tests;

/// <summary>What players are asked before adverts may go by what they do. Their consent as such is tried by the game's own tests.</summary>
public sealed class LegalTests : IDisposable
{
    private const string Countries = """{ "countries": [{ "id": "DE", "age": 16, "type": "consent", "overAge": -1 }, { "id": "US", "age": 13, "type": "ccpa", "overAge": 16 }] }""";

    private readonly string m_writableBefore = Paths.Writable;
    private readonly GameHost m_host = new();

    public LegalTests()
    {
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        ProcessManager.ForceReset();
        new SceneObject("routines").AddComponent<RoutineUtils>();
    }

    public void Dispose()
    {
        m_host.Dispose();
        Directory.Delete(Paths.Writable, recursive: true);
        Paths.Writable = m_writableBefore;
    }

    [Theory]
    [InlineData("DE", 20, "yes", "better? granted")]
    [InlineData("DE", 20, "no generic", "better? which? granted restricted")]
    [InlineData("DE", 20, "no back yes", "better? which? better? granted")]
    [InlineData("DE", 12, "", "granted restricted")]
    [InlineData("US", 14, "yes no yes yes", "better? sure? better? sure? granted")]
    [InlineData("US", 20, "yes", "better? granted")]
    public void Each_country_and_age_is_asked_its_own_questions_once(string country, int age, string answers, string seen)
    {
        var player = new Player(answers);
        using var legal = new LegalModule(new LegalModule.InitialisationData("cache.json", "file:///none", "file:///none", """{ "L": 1, "C": 1 }""", Countries, country, AppUsesBehaviouralAds: true), player);
        var data = new LegalModule.RequestAccessData { m_playerAge = age };
        Ask(data);
        Assert.Equal(seen, string.Join(' ', player.Seen));
        Assert.Equal(age, data.m_lastConsentedAdAge);

        player.Seen.Clear();
        Ask(data);
        Assert.Equal(seen.Contains("restricted", StringComparison.Ordinal) ? "granted restricted" : "granted", string.Join(' ', player.Seen));

        void Ask(LegalModule.RequestAccessData record)
        {
            legal.RequestAccess(record, rejectionAllowed: true, sendAgeDataToServer: false, requireReconsent: false);
            for (int frame = 0; frame < 500 && !player.Seen.Contains("granted"); frame++)
            {
                m_host.RunFrame(1 / 60.0);
                Thread.Yield();
            }
        }
    }

    /// <summary>Gives these answers, one after the other, and keeps what was asked and decided.</summary>
    private sealed class Player(string answers) : ILegalPlugin, IAdLegalPlugin
    {
        private readonly Queue<string> m_answers = new(answers.Split(' ', StringSplitOptions.RemoveEmptyEntries));

        public List<string> Seen { get; } = [];

        public void RequestPlayerAge(Action<int> callback) => throw new NotSupportedException();

        public void RequestConsent(bool underAge, Action onAccept, Action? onReject) => onAccept();

        public void OnDataChange(LegalModule.RequestAccessData data) { }

        public void OnAccessGranted(bool restrictedMode) => Seen.AddRange(restrictedMode ? ["granted", "restricted"] : ["granted"]);

        public void OnAccessRevoked(bool dueToOptOut) => Seen.Add("revoked");

        public string GetLegalDocumentsFileURL() => "";

        public void RequestAdImprovementConsent(Action callbackAccept, Action callbackReject) => Answer("better?", callbackAccept, callbackReject);

        public void RequestAdImprovementConfirmation(Action callbackAccept, Action callbackCancel) => Answer("sure?", callbackAccept, callbackCancel);

        public void RequestAdType(Action<AdType> callbackAccept, Action callbackCancel) => Answer("which?", () => callbackAccept(AdType.Generic), callbackCancel);

        public void OnAdTypeSelectionChanged(AdType type) => Seen.Add("changed");

        private void Answer(string question, Action accept, Action reject)
        {
            Seen.Add(question);
            (m_answers.Dequeue() is "yes" or "generic" ? accept : reject)();
        }
    }
}
