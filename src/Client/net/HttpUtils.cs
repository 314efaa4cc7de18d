using System.Globalization;

namespace HttpNetwork;

/// <summary>The signed form of commands to the game's server. Reports have another one, with another time stamp.</summary>
public static class HttpUtils
{
    /// <param name="newKey">Overrides the build's key. Without any key the form is not signed.</param>
    public static WebForm GetForm(string? cmd, string? newKey = null)
    {
        var timeStamp = ContentStandard.GetUnixTimeStamp().ToString(CultureInfo.InvariantCulture);
        var key = string.IsNullOrEmpty(newKey) ? ContentStandard.key : newKey;
        var form = new WebForm();
        if (key.Length > 0)
            form.Add("sig", Md5Sum(cmd + timeStamp + key));
        form.Add("ts", timeStamp);
        if (!string.IsNullOrEmpty(cmd))
            form.Add("cmd", cmd);
        return form;
    }

    public static string Md5Sum(string text) => ContentStandard.Md5Sum(text);
}
