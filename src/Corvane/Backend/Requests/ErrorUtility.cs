using System.Globalization;
using ClientDataApi;
using StateServerApi;

namespace Corvane.Backend.Requests;

/// <summary>Writes errors of the state server for the log.</summary>
public static class ErrorUtility
{
    public static string GetQXErrorString(QXError error) => string.Create(CultureInfo.InvariantCulture,
        $"DebugMessage: {error.DebugMessage}\nLocalisationId: {(int)error.LocalisationId}\nMessageId: {error.MessageId}\nErrorCode: {(int)error.ErrorCode}\nSeverity: {(int)error.Severity}\n");
}
