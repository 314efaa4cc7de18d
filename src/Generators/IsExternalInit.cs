namespace System.Runtime.CompilerServices;

/// <summary>The compiler asks for this type when a record is declared; the target framework lacks it.</summary>
internal static class IsExternalInit;
