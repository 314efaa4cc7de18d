/*
 * Parses a behaviour tree to check it, then packs the bytes of its source file as they were read.
 * Parsing serves only the checks: a tree that raises InvalidDataException is reported and gives no
 * bundle, while unused variables and doubtful distances are reported and the bundle is still
 * built.
 */
namespace Quarn.ContentBuilder.Behaviours;

/// <summary>Builds behaviour tree bundles. A tree ships unchanged, once the game's own parser has accepted it.</summary>
internal static class TreeBundles
{
    public static byte[]? Make(Sources sources, string name)
    {
        string file = TreeSource.FileOf(name);
        // Without content there is nothing to parse, and the caller gets null as it does for a
        // rejected tree.
        if (sources.Bytes(file) is not { } content)
            return null;
        try
        {
            var tree = new TreeSource(sources, name, content);
            foreach (string variable in tree.UnboundVariables)
                sources.Problems.Add(file, sources.LineOf(file, "variables", variable),
                    $"{name}: no field uses the variable \"{variable}\". Write \"${variable}\" into one, or take it out.");
            EnemiesDoNotTremble(sources, tree);
        }
        catch (InvalidDataException mistake)
        {
            // The parser's message is also used to find the line in the content that it complains
            // about.
            sources.Problems.Add(file, Descriptions.LineOfComplaint(content, mistake.Message), mistake.Message);
            return null;
        }

        using var bundle = new AssetBundleWriter();
        bundle.Add(name + TreeAsset.Extension, content);
        return bundle.ToBytes();
    }

    private static void EnemiesDoNotTremble(Sources sources, TreeSource tree)
    {
        const string checkField = nameof(EnemyNavMeshMoveTask.checkPlayerDistance), escapeField = nameof(EnemyNavMeshMoveTask.escapFromPlayereDistance);
        foreach (var move in tree.Tasks<EnemyNavMeshMoveTask>())
        {
            var (check, escape) = (move.Float(checkField), move.Float(escapeField));
            // Equal distances count as well: 5 and 5 are reported, 4 against a check distance of 5
            // is not. A check distance of 0 or less is left alone.
            if (escape >= check && check > 0)
            {
                sources.Problems.Advise(tree.File, move.Line,
                    $"{escapeField} is {escape}, should be less than {checkField}, {check}, or enemies tremble before a standing pit: they flee until they no longer see it, and turn back. Lower it.");
            }
        }
    }
}
