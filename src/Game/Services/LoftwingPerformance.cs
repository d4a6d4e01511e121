using System.Security.Cryptography;
using System.Text;

namespace LanternTiles;

/// <summary>Sessions and the device that they run on.</summary>
public static class LoftwingPerformance // TODO: the sessions
{
    private const string INSTALL_TIME_KEY = "INSTALL_TIME";

    /// <summary>What advertising calls the device, and its short form. Empty: unknown.</summary>
    public static string aid = "", vid = "";

    /// <summary>When the player agreed to the terms, in seconds; empty where he wasn't asked about advertising.</summary>
    public static string agreeAdTime = "";

    /// <summary>The first start on this device, in seconds.</summary>
    public static int installTime { get; private set; }

    public static void initInstallTime()
    {
        if (!Store.Has(INSTALL_TIME_KEY))
            Store.Set(INSTALL_TIME_KEY, (int)Util.getTimeStamp(true));
        installTime = Store.GetInt(INSTALL_TIME_KEY);
    }

    /// <summary>The player has accepted the terms.</summary>
    public static void init()
    {
        vid = Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(aid)));
        agreeAdTime = Store.Get(LWConsent.LOFTWING_AD_AGREETIME_KEY);
    }

    /// <summary>Begins to count the time that is played.</summary>
    public static void startSkan() { } // TODO
}
