using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;

namespace ExceptionsModule;

/// <summary>Formats stack traces.</summary>
public static partial class StackTraceUtils
{
    /// <summary>Types whose frames are on top of every report's stack and say nothing about its cause.</summary>
    private static readonly Type[] ownTypes_ = [typeof(StackTraceUtils), typeof(ExceptionsManager), typeof(Exc)];

    public static string GetBasicStack() => new StackTrace(false).ToString();

    /// <summary>The stack from the given frame on, with files and lines.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetExtendedStack(int from) => GetExtendedStack(new StackTrace(1, true), from);

    /// <summary>The stack trace, starting at the code that reported the error.</summary>
    public static string GetReporterStack()
    {
        var stack = new StackTrace(true);
        var from = 0;
        while (ownTypes_.Contains(stack.GetFrame(from)?.GetMethod()?.DeclaringType))
            from++;
        return GetExtendedStack(stack, from);
    }

    /// <summary>The stack trace as file names and line numbers only, one frame per line.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetStack(int from, bool shortenStack)
    {
        var stack = new StackTrace(1, true);
        if (from >= stack.FrameCount)
            return stack.ToString();

        var text = new StringBuilder();
        foreach (var frame in stack.GetFrames().Skip(from))
        {
            if (frame.GetFileName() is not null && frame.GetFileLineNumber() != 0)
                text.Append(CultureInfo.InvariantCulture, $"{Environment.NewLine}   at {GetFileName(frame, shortenStack)}:line {frame.GetFileLineNumber()}");
        }

        return text.ToString();
    }

    public static string GetFileName(StackFrame? frame, bool shorten)
    {
        var name = (frame?.GetFileName() ?? "").Replace('/', '\\');
        return shorten ? SourcePath().Replace(name, "") : name;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetFileName(int depth, bool shorten)
    {
        var stack = new StackTrace(1, true);
        return GetFileName(stack.GetFrame(Math.Min(depth, stack.FrameCount - 1)), shorten);
    }

    [GeneratedRegex(@"^.*\\src\\|\.cs$")]
    private static partial Regex SourcePath();

    private static string GetExtendedStack(StackTrace stack, int from)
    {
        if (from >= stack.FrameCount)
            return stack.ToString();

        var text = new StringBuilder();
        for (var i = from; i < stack.FrameCount; i++)
        {
            if (stack.GetFrame(i) is not { } frame || frame.GetMethod() is not { } method)
                continue;
            if (text.Length > 0)
                text.AppendLine();
            text.Append("   at ");
            AppendMethod(text, method);
            if (frame.GetFileName() is { } file)
                text.Append(CultureInfo.InvariantCulture, $" in {file}:line {frame.GetFileLineNumber()}");
        }

        return text.ToString();
    }

    private static void AppendMethod(StringBuilder text, MethodBase method)
    {
        if (method.DeclaringType is { } type)
            text.Append(type.FullName?.Replace('+', '.')).Append('.');
        text.Append(method.Name);
        if (method.IsGenericMethod)
            text.Append('[').AppendJoin(',', method.GetGenericArguments().Select(argument => argument.Name)).Append(']');
        text.Append('(').AppendJoin(", ", method.GetParameters().Select(parameter => $"{parameter.ParameterType.Name} {parameter.Name}")).Append(')');
    }
}
