using System.Text.Json;

namespace Corvane.Race.Presentation;

/// <summary>A zone's lakes and seas: their height, and their colours over shallow and deep ground.</summary>
public sealed record WaterLook(float Level, Vector3 Shallow, Vector3 Deep);
