/// <summary>Reads and compares version texts.</summary>
public static class VersionUtil
{
    /// <summary>The version that players see: of four parts, the first two are written together. Others give "1.1.1".</summary>
    public static string GetThreePartsVersion(string? version) =>
        version?.Split('.') is [var first, var second, var third, var fourth, ..] ? $"{first}{second}.{third}.{fourth}" : "1.1.1";
}
