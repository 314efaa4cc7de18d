using System.Text;

/// <summary>What a log line is about. The name of its category stands in front of the line.</summary>
public static class LogCategory
{
    public const int File = 0;
    public const int Temp = 1;
    public const int ManagedVoxelEngine = 2;
    public const int NativeVoxelEngine = 3;
    public const int Info = 4;
    public const int Timestamp = 5;
    public const int Warning = 6;
    public const int Error = 7;
    public const int Online = 8;
    public const int Animation = 9;
    public const int Purchases = 10;
    public const int Max = 11;

    private static readonly string[] names_ =
    [
        "[File]: ", "[Temp]: ", "[ManagedVoxelEngine]: ", "[NativeVoxelEngine]: ", "[Info]: ", "[Timestamp]: ",
        "[Warning]: ", "[Error]: ", "[Online]: ", "[Animation]: ", "[Purchases]: ",
    ];

    private static readonly Lazy<byte[][]> encodedNames_ = new(() => Array.ConvertAll(names_, Encoding.UTF8.GetBytes));

    /// <summary>Encodes the names ahead of their first use.</summary>
    public static void Init() => _ = encodedNames_.Value;

    public static string ToName(int id) => (uint)id < Max ? names_[id] : "";

    /// <summary>The name as UTF-8. The array is shared and must not be changed.</summary>
    public static byte[] ToBytes(int id) => (uint)id < Max ? encodedNames_.Value[id] : [];
}
