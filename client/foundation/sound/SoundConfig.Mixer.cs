namespace Corvane;

public sealed partial class SoundConfig
{
    /// <summary>The volumes of all sounds. Each part of the game has its own <see cref="MixerWrapper"/>, so that all its sounds can fade together.</summary>
    public sealed class Mixer
    {
        /// <summary>The volumes of all parts of the game, in the order of <see cref="MixerType"/>. <see cref="GetMixer"/> returns those of one part.</summary>
        public readonly MixerWrapper[] mixers = Array.ConvertAll(Enum.GetValues<MixerType>(), type => new MixerWrapper(type));

        public enum MixerType
        {
            /// <summary>The sounds and the music of the world.</summary>
            Default = 0,
            UI = 1,

            /// <summary>The sounds and the music of the plane race.</summary>
            MiniGame = 2,

            /// <summary>The sounds of special moments, during which the music is silent.</summary>
            Special = 3,
        }

        public MixerWrapper GetMixer(MixerType type) => mixers[(int)type];

        public Task SetMusicVolumeForAllMixers(float volume) => Task.WhenAll(mixers.Select(mixer => mixer.SetMusicVolume(volume)));
        public Task SetSoundVolumeForAllMixers(float volume) => Task.WhenAll(mixers.Select(mixer => mixer.SetSoundVolume(volume)));
    }

    /// <summary>The volumes of one part of the game: of its music, of its other sounds, and of both together.</summary>
    public sealed class MixerWrapper
    {
        /// <summary>The durations of a fade to a higher volume and to a lower one, in seconds.</summary>
        const float FadeIn = 2, FadeOut = 1;

        readonly SoundGroup _master;

        public MixerWrapper(Mixer.MixerType mixerType)
        {
            _master = new(mixerType.ToString());
            MusicGroup = new("Music", _master);
            SoundGroup = new("Sounds", _master);
        }

        /// <summary>The common volume of the music and all other sounds in this part of the game, in decibels.</summary>
        public float Decibels => _master.Decibels;

        public SoundGroup MusicGroup { get; }
        public SoundGroup SoundGroup { get; }

        // These methods fade to a new volume between 0 (silence) and 1. The tasks complete when the player hears no further change.
        public Task SetMixerVolume(float volume) => SetVolume(_master, volume);
        public Task SetMusicVolume(float volume) => SetVolume(MusicGroup, volume);
        public Task SetSoundVolume(float volume) => SetVolume(SoundGroup, volume);

        static async Task SetVolume(SoundGroup group, float volume)
        {
            float decibels = LogarithmicValue(volume);
            float seconds = decibels > group.Decibels ? FadeIn : FadeOut;
            group.FadeAudibly(decibels, seconds);
            await Wait.RealSeconds(seconds);
        }

        /// <summary>Converts a volume to decibels: 1 to 0, .5 to -14 because of the natural logarithm, and 0 to -184, which is silence.</summary>
        static float LogarithmicValue(float volume) => 20 * MathF.Log(MathF.Max(volume, .0001f));
    }
}
