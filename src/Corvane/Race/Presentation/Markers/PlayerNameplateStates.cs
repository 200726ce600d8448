namespace Corvane.Race.Presentation;

public enum PlayerNameplateStates { Default, Boosting }
