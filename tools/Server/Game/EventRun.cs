using Tarvo.Enums;

namespace Server.Game;

public sealed record EventRun(Events Event, int AfterHours);
