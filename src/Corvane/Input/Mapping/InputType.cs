namespace Corvane.Input.Mapping;

/// <summary>The kind of device that an input came from. The values are hashes of the names, as assets hold them.</summary>
public enum InputType
{
    /// <summary>No usable device; in binding sets, a kind that each key decides for itself.</summary>
    Unsupported = 1208867107,
    Unknown = 1838982690,
    DefaultController = 897719803,
    Keyboard = -1162288346,
    MfiController = -594121215,
    Mouse = -1482781790,
    NpadController = -1000566503,
    PS4Controller = -1901056579,
    PS5Controller = 1329525373,
    Remote = 1437681611,
    Touch = -31649603,
    XboneController = -1984142849,
}
