namespace Vantel.Amf;

/// <summary>The byte in front of each value, which tells its type.</summary>
public static class AmfMarker
{
    public const byte Undefined = 0;
    public const byte Null = 1;
    public const byte False = 2;
    public const byte True = 3;
    public const byte Integer = 4;
    public const byte Double = 5;
    public const byte String = 6;
    public const byte XmlDoc = 7;
    public const byte Date = 8;
    public const byte Array = 9;
    public const byte Object = 10;
    public const byte Xml = 11;
    public const byte ByteArray = 12;
}
