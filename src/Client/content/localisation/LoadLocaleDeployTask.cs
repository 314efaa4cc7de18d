using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Infrastructure.FileSystem;
using Vantel.Amf;

namespace ObrelEngine;

/// <summary>
/// Fetches the texts of the player's language. A new deploy without them gives way to another. One that was played before goes on with the
/// older texts of the package, because the language may have been chosen without a connection. Without any the game shows their keys.
/// </summary>
public sealed class LoadLocaleDeployTask : LoadDeployTaskBase
{
    /// <summary>In bytes. Each language has a few thousand. A larger file would take up to 80 times its length in memory.</summary>
    private const int GreatestLength = 4_000_000;

    private const string PlainTexts = "lang_texts";

    /// <summary>The printable ASCII characters, which counters, clocks and untranslated texts consist of.</summary>
    private static readonly string commonCharacters_ = string.Concat(Enumerable.Range(' ', '~' - ' ' + 1).Select(code => (char)code));

    private IDictionary<string, object?>? locales_;

    /// <summary>The version of the file that was requested last.</summary>
    private string? version_;

    private bool IsDeployNew => model_.deployFile is { loadType: LoadType.Remote };

    public override async void Start()
    {
        await Localisation.LangSettled;
        if (!model_.Disposed)
            base.Start();
    }

    internal override void StopWaiting()
    {
        if (IsDeployNew)
            base.StopWaiting();
        else
            HandleDeployLoaded(null);
    }

    protected override string GetUrl()
    {
        Localisation.Init();
        return VersionUtil.GetSettingsUrl(version_ ??= versionModel_.deployVersion, Localisation.Lang, "");
    }

    protected override bool OnComplete(FileHolder? file)
    {
        if (TryInstall(file))
        {
            model_.localeFile = file;
            return true;
        }

        if (file is not null)
            filesManager_.Discard(file);
        if (IsDeployNew && model_.TryLoadOtherDeploy())
            return true;
        if (LocalDeployUtils.Of(context).GetStreamedVersion() is not { } packaged || packaged == version_)
            return true;

        Log.Warning("The texts of deploy {0} cannot be had; going on with those of {1}", version_, packaged);
        version_ = packaged;
        return false;
    }

    private bool TryInstall(FileHolder? file)
    {
        if (file?.loadedBytes is not { } bytes)
            return false;

        try
        {
            if (bytes.Length > GreatestLength)
                throw new InvalidDataException($"The file has more than {GreatestLength} bytes.");
            if (AmfReader.Read(new AmfRegistry(), bytes) is not AmfArray tables || !TextsIn(tables).Any())
                throw new InvalidDataException("The file holds no texts.");
            Install(tables);
            return true;
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, "Unable to read " + file.args.fileUrl, exc: failure);
            return false;
        }
    }

    /// <summary>All texts of a file. A table holds them itself, or in its fields.</summary>
    internal static IEnumerable<string> TextsIn(AmfArray file)
    {
        var inTables = ElementsOf(ElementsOf([file]));
        return inTables.Concat(ElementsOf(inTables)).OfType<string>();
    }

    // Each array once: in a damaged file it may contain itself, or stand in any number of places.
    private static IEnumerable<object?> ElementsOf(IEnumerable<object?> nodes) =>
        nodes.OfType<AmfArray>().Distinct().SelectMany(array => array.AssociativeElements.Values);

    private void Install(AmfArray tables)
    {
        ContentMap.localeMap = tables.AssociativeElements;
        _ = Font.Prepare([commonCharacters_, .. TextsIn(tables)]);
        locales_ = ContentMap.Texts(PlainTexts, null);
        if (locales_ is not null)
            Localisation.Getter = LocalisationGetter;
    }

    private bool LocalisationGetter(string key, [NotNullWhen(true)] out string? translation)
    {
        translation = locales_!.TryGetValue(key, out var found) ? found as string : null;
        return translation is not null;
    }
}
