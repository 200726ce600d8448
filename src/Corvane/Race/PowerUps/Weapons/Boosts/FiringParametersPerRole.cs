using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>The effects for racers of one role.</summary>
public sealed class FiringParametersPerRole : FiringParameters
{
    public CharacterRoles m_characterRole;
}
