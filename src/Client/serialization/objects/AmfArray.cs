using System.Globalization;

namespace Vantel.Amf;

/// <summary>A list and a dictionary in one value: the elements 0, 1, 2... and the named ones.</summary>
public sealed class AmfArray
{
    public AmfArray() : this(true)
    {
    }

    /// <summary>Creates an array. With <paramref name="init"/> false, the caller sets both containers itself.</summary>
    public AmfArray(bool init)
    {
        if (!init)
            return;

        DenseElements = [];
        AssociativeElements = [];
    }

    public AmfArray(IEnumerable<object?> denseElements, IDictionary<string, object?> associativeElements)
    {
        DenseElements = [.. denseElements];
        AssociativeElements = new(associativeElements);
    }

    public AmfArray(IEnumerable<object?> denseElements)
    {
        DenseElements = [.. denseElements];
        AssociativeElements = [];
    }

    public List<object?> DenseElements { get; set; } = null!;

    public Dictionary<string, object?> AssociativeElements { get; set; } = null!;

    public bool IsEmpty => DenseElements.Count == 0 && AssociativeElements.Count == 0;

    /// <summary>A list element, or past the list's end the element named by the number. Writing at the end appends.</summary>
    public object? this[int index]
    {
        get => IsDense(index) ? DenseElements[index] : AssociativeElements[Name(index)];
        set
        {
            if (IsDense(index))
                DenseElements[index] = value;
            else if (index == DenseElements.Count)
                DenseElements.Add(value);
            else
                AssociativeElements[Name(index)] = value;
        }
    }

    /// <summary>A named element; the number of a list element reads that one, and writing sets both.</summary>
    public object? this[string name]
    {
        get => TryGetDense(name, out var index) ? DenseElements[index] : AssociativeElements[name];
        set
        {
            if (TryGetDense(name, out var index))
                DenseElements[index] = value;

            AssociativeElements[name] = value;
        }
    }

    public static AmfArray Dense(IEnumerable<object?> elements) => new(elements);

    private static string Name(int index) => index.ToString(CultureInfo.InvariantCulture);

    private bool IsDense(int index) => index >= 0 && index < DenseElements.Count;

    private bool TryGetDense(string name, out int index) =>
        int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out index) && IsDense(index);
}
