/// <summary>Ids of the audio module's game settings.</summary>
public static class AudioGameSettings
{
    public const string MusicToggle = "music_toggle";
    public const string MusicVolume = "music_volume";
    public const string SoundMusic = "sound_music";
    public const string SoundToggle = "sound_toggle";
    public const string SoundVolume = "sound_volume";
}
