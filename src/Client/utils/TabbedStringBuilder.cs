using System.Globalization;
using System.Text;

/// <summary>Builds text in indented lines. Models and commands print themselves into one.</summary>
public sealed class TabbedStringBuilder
{
    public const string UNIX_NEWLINE = "\n";

    /// <summary>Puts the prefix before the indentation. Counts from the next change of level on.</summary>
    public bool leftPrefix;

    /// <summary>Line ends inside appended values become spaces.</summary>
    public bool squashMultiline;

    private const string Spaces = "    ";

    private readonly StringBuilder stringBuilder_ = new();
    private int tabCount_;
    private string? prefix_;
    private bool useSlashT_;

    /// <summary>The indentation of the current level, prefix included.</summary>
    public string Tab { get; private set; } = "";

    public string? Prefix
    {
        get => prefix_;
        set
        {
            if (prefix_ == value)
                return;
            prefix_ = value;
            UpdateTab();
        }
    }

    /// <summary>Indents with tab characters in place of spaces.</summary>
    public bool UseSlashT
    {
        get => useSlashT_;
        set
        {
            if (useSlashT_ == value)
                return;
            useSlashT_ = value;
            UpdateTab();
        }
    }

    public bool ForceUnixEndings { get; set; } = true;

    public string LineEnd => ForceUnixEndings ? UNIX_NEWLINE : Environment.NewLine;

    public static TabbedStringBuilder operator ++(TabbedStringBuilder builder)
    {
        builder.IncreaseTab();
        return builder;
    }

    public static TabbedStringBuilder operator --(TabbedStringBuilder builder)
    {
        builder.DecreaseTab();
        return builder;
    }

    public void IncreaseTab()
    {
        tabCount_++;
        UpdateTab();
    }

    public void DecreaseTab()
    {
        tabCount_--;
        UpdateTab();
    }

    public void AddTab() => stringBuilder_.Append(Tab);

    public void Append(string? value, bool addTab = false)
    {
        if (addTab)
            AddTab();
        stringBuilder_.Append(Squash(value));
    }

    public void Append(TabbedStringBuilder other) => stringBuilder_.Append(other.stringBuilder_);

    public void AppendLine(string? value, bool addTab = true)
    {
        Append(value, addTab);
        stringBuilder_.Append(LineEnd);
    }

    public void AppendFormat(string value, params object?[] args) => Append(Format(value, args));

    public void AppendLineFormat(string value, params object?[] args) => AppendLine(Format(value, args));

    /// <summary>Appends the platform's line ending, whatever <see cref="ForceUnixEndings"/> says.</summary>
    public void AppendLineEnd() => stringBuilder_.AppendLine();

    /// <summary>Indents each line of the block. A line end that closes the block starts no line of its own.</summary>
    public void AppendBlock(string block, bool addExtraTab = false)
    {
        if (addExtraTab)
            IncreaseTab();

        var lines = block.Split(LineEnd);
        for (var i = 0; i < lines.Length; i++)
        {
            if (i < lines.Length - 1 || lines[i].Length > 0)
                AppendLine(lines[i]);
        }

        if (addExtraTab)
            DecreaseTab();
    }

    public void OpenBlock(bool newLine = true)
    {
        if (newLine)
            AppendLine("{");
        else
            Append("{");
        IncreaseTab();
    }

    public void CloseBlock()
    {
        DecreaseTab();
        AppendLine("}");
    }

    public void Insert(int index, string? value, bool addTab = false) =>
        stringBuilder_.Insert(index, addTab ? Tab + value : value);

    public void InsertLine(int index, string? value, bool addTab = true) => Insert(index, value + LineEnd, addTab);

    /// <summary>Yields the nodes and writes the separators between them. The caller appends each one while it iterates.</summary>
    public IEnumerable<T> AppendEnumeration<T>(IEnumerable<T> childNodes, bool newLine = false, string? separator = null)
    {
        separator ??= newLine ? "," : ", ";
        using var nodes = childNodes.GetEnumerator();
        for (var hasNode = nodes.MoveNext(); hasNode;)
        {
            if (newLine)
                AppendLine(null);
            yield return nodes.Current;
            hasNode = nodes.MoveNext();
            if (hasNode)
                Append(separator);
        }
    }

    public void Reset()
    {
        stringBuilder_.Clear();
        tabCount_ = 0;
        UpdateTab();
    }

    public override string ToString() => stringBuilder_.ToString();

    private static string Format(string format, object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    private string? Squash(string? value) => squashMultiline ? value?.Replace('\n', ' ').Replace('\r', ' ') : value;

    private void UpdateTab()
    {
        var indentation = useSlashT_
            ? new string('\t', tabCount_)
            : string.Concat(Enumerable.Repeat(Spaces, Math.Max(0, tabCount_)));
        Tab = leftPrefix ? prefix_ + indentation : indentation + prefix_;
    }
}
