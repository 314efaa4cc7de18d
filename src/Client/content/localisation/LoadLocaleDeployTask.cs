using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Infrastructure.FileSystem;
using Vantel.Amf;

namespace ObrelEngine;

/// <summary>Fetches the texts of the player's language. Without them the game goes on and shows their keys.</summary>
public sealed class LoadLocaleDeployTask : LoadDeployTaskBase
{
    private const string PlainTexts = "lang_texts";
    private const string Digits = "0123456789+-/:.";

    private IDictionary<string, object?>? locales_;

    public override async void Start()
    {
        await Localisation.LangSettled;
        if (!model_.Disposed)
            base.Start();
    }

    protected override string GetUrl()
    {
        Localisation.Init();
        return VersionUtil.GetSettingsUrl(versionModel_.deployVersion, Localisation.Lang, "");
    }

    protected override bool OnComplete(FileHolder? file)
    {
        model_.localeFile = file;
        if (file?.loadedBytes is not { } bytes)
            return true;
        try
        {
            Install(AmfReader.Read(new AmfRegistry(), bytes) as AmfArray ?? throw new InvalidDataException("The file holds no texts."));
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, "Unable to read " + file.args.fileUrl, exc: failure);
            model_.localeFile = null;
            filesManager_.Discard(file);
        }

        return true;
    }

    private void Install(AmfArray tables)
    {
        ContentMap.localeMap = tables.AssociativeElements;
        locales_ = ContentMap.Texts(PlainTexts, null);
        if (locales_ is null)
            return;
        _ = Font.Prepare([Digits, .. locales_.Values.OfType<string>()]);
        Localisation.Getter = LocalisationGetter;
    }

    private bool LocalisationGetter(string key, [NotNullWhen(true)] out string? translation)
    {
        translation = locales_!.TryGetValue(key, out var found) ? found as string : null;
        return translation is not null;
    }
}
