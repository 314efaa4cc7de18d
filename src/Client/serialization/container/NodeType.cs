/*
 * Tags seven kinds of value, numbered explicitly so that a default-initialized one is Null.
 */
namespace Pordex.Container;

public enum NodeType
{
    Null = 0,
    Boolean = 1,
    Long = 2,
    Double = 3,
    String = 4,
    Dictionary = 5,
    List = 6,
}
