using Tarvo.Enums;

namespace Server.Rules;

/// <summary>A player asked for what the rules do not allow.</summary>
internal sealed class RuleBrokenException(ErrorCodes code) : Exception(code.ToString())
{
    public ErrorCodes Code => code;
}
