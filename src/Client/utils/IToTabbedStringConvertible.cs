/// <summary>Describes itself in an indented text, for logs and debugging.</summary>
public interface IToTabbedStringConvertible
{
    void ToString(TabbedStringBuilder builder);
}
