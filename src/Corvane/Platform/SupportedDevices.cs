using System.Collections.Frozen;

namespace Corvane.Platform;

/// <summary>Knows what kind of device the game runs on.</summary>
public static class SupportedDevices
{
    private const float RatioTolerance = 0.01f;

    /// <summary>The computers whose strength is known, by the names that their maker gives to models. They are compared to the letter.</summary>
    private static readonly FrozenDictionary<string, Type> s_models = new (Type Type, string Models)[]
    {
        (Type.macOSLow, "iMac13,1 iMac13,2 MacBook8,1 MacBook9,1 MacBookAir5,2 MacBookAir6,1 MacBookAir6,2 MacBookPro10,1 MacBookPro10,2 MacBookPro11,1 MacBookPro11,2 MacBookPro11,3 MacBookPro13,1 MacBookPro13,2 Macmini6,1 Macmini6,2 Macmini7,1"),
        (Type.macOSMedium, "iMac14,1 iMac14,2 iMac14,3 iMac14,4 iMac15,1 iMac16,1 IMac16,2 iMac18,1 MacBook10,1 MacBookAir7,1 MacBookAir7,2 MacBookPro11,4 MacBookPro11,5 MacBookPro12,1 MacBookPro13,3 Macmini8,1 MacPro6,1"),
        (Type.macOSHigh, "iMac17,1 iMac18,2 iMac18,3 MacBookAir8,1 MacBookPro14,1 MacBookPro14,2"),
        (Type.macOSUltra, "iMac19,1 iMac19,2 iMacPro1,1 MacBookPro15,1 MacBookPro15,2"),
    }.SelectMany(row => row.Models.Split(' '), (row, model) => KeyValuePair.Create(model, row.Type)).ToFrozenDictionary();

    public enum Type
    {
        iUnsupported, iFuture, iPadLow, iPhoneLow, iPadMedium, iPhoneMedium, iPadHigh, iPhoneHigh, iPadUltra, iPhoneUltra,
        tvOSFuture, tvOSLow, tvOSHigh, macOSFuture, macOSLow, macOSMedium, macOSHigh, macOSUltra, DONOTUSE,
    }

    /// <summary>The kind of this device. Any that is not known counts as a new one.</summary>
    public static Type getCurrentDeviceType() => GetDeviceType(Application.DeviceModel);

    public static Type GetDeviceType(string model) => s_models.GetValueOrDefault(model, Type.macOSFuture);

    /// <summary>Whether the window has the shape of a tablet, upright or lying, so that it is narrower than pages are made for.</summary>
    public static bool IsRatioIpad()
    {
        float ratio = (float)Screen.Width / Math.Max(1, Screen.Height);
        return Math.Abs(ratio - (4f / 3)) < RatioTolerance || Math.Abs(ratio - (3f / 4)) < RatioTolerance;
    }
}
