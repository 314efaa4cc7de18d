/*
 * Feeds the record generator schemas with one mistake each and expects exactly one error, at the
 * right line of records.schema, and no generated source. The cases append their mistake to a
 * correct model, and the in-memory Schema file carries the text.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Quarn.Generators.Records;

namespace Quarn.Client.Tests.Generators;

public class RecordGeneratorTests
{
    private const string Player = "Player 1 map Game\n  Name:string:1 Age:int:2\n";

    [Theory]
    [InlineData(Player + "Pet 2 map Game\n  Age:int:2", 4, "field id 2 of Pet.Age belongs to Player.Age")]
    [InlineData(Player + "Pet 1 map Game", 3, "type id 1 of Pet belongs to Player")]
    [InlineData(Player + "  Height:float:3", 3, "unknown type \"float\"")]
    [InlineData(Player + "  Height:int", 3, "\"Height:int\" is no field")]
    [InlineData(Player + "Pet 2 root Game row=Pets.PetEntry:PetId", 3, "row= names PetId, which is no int field")]
    [InlineData(Player + "Pet 2 map Game parent=Owner", 3, "parent= names Owner, which is no string field")]
    [InlineData(Player + "Pet 2 many Game", 3, "needs its type id, \"root\" or \"map\"")]
    public void AMistakeInTheSchemaFailsTheBuildAndNamesItsLine(string schema, int line, string message)
    {
        var result = CSharpGeneratorDriver.Create(new RecordGenerator())
            .AddAdditionalTexts([new Schema(schema)])
            .RunGenerators(CSharpCompilation.Create("test")).GetRunResult();

        // One mistake must not cause further errors: Pet.Age with the taken id 2 gives the id
        // error alone.
        Diagnostic mistake = Assert.Single(result.Diagnostics);
        Assert.Equal(DiagnosticSeverity.Error, mistake.Severity);
        Assert.Contains(message, mistake.GetMessage());
        Assert.Equal(("records.schema", line), (mistake.Location.GetLineSpan().Path, mistake.Location.GetLineSpan().StartLinePosition.Line + 1));
        Assert.Empty(result.GeneratedTrees);
    }

    private sealed class Schema(string text) : AdditionalText
    {
        /// <summary>
        /// The generator picks its input by this file name.
        /// </summary>
        public override string Path => "records.schema";

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
