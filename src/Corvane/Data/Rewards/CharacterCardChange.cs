using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>Cards that make a driver better.</summary>
public abstract record CharacterCardChange(TuneUpCard TuneUpCardType, Characters Character, int Delta);
