using System.Globalization;
using System.Security.Cryptography;
using System.Text;

/// <summary>
/// Builds the signed web form that the game's server accepts. The key comes with a deployment, as the built-in text "signing_key"; it
/// appears in no source file and no log.
/// </summary>
public static class ContentStandard
{
    private const string KeyResource = "signing_key";

    /// <summary>The signing key. Empty when this build has none, and so cannot send signed forms.</summary>
    public static string key => Resources.LoadText(KeyResource)?.Trim() ?? "";

    /// <param name="newKey">Overrides the build's key.</param>
    public static WebForm GetForm(string? cmd, string? newKey = null)
    {
        var timeStamp = GetTimeStamp();
        var form = new WebForm();
        form.Add("sig", Md5Sum(cmd + timeStamp + (string.IsNullOrEmpty(newKey) ? key : newKey)));
        form.Add("ts", timeStamp);
        if (!string.IsNullOrEmpty(cmd))
            form.Add("cmd", cmd);
        return form;
    }

    public static string GetTimeStamp() => Time.LocalNow.ToString("yyyyMMddHHmmssffff", CultureInfo.InvariantCulture);

    public static int GetUnixTimeStamp() => TimeUtils.GetCurrentTime();

    /// <summary>The MD5 hash in hexadecimal. Not safe against forgery, but the server supports no other digest.</summary>
    public static string Md5Sum(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
