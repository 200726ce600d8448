namespace Corvane.Meta.Achievements;

/// <summary>What a deed is about.</summary>
public enum AchievementGroup { Road, Drivers, PowerUps, Career }
