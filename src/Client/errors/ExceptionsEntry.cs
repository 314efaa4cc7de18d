namespace ExceptionsModule;

/// <summary>One row of the table "exceptions": how reports with its title are treated.</summary>
public sealed partial class ExceptionsEntry
{
    public string? Title { get; set; }
}
