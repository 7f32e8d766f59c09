namespace Corvane;

public sealed partial class SoundConfig
{
    /// <summary>The volumes that all sounds go through: one wrapper for each part of the game, which can be faded as a whole.</summary>
    public sealed class Mixer
    {
        public readonly MixerWrapper[] mixers = Array.ConvertAll(Enum.GetValues<MixerType>(), type => new MixerWrapper(type));

        public enum MixerType
        {
            /// <summary>The world.</summary>
            Default = 0,
            UI = 1,
            MiniGame = 2,

            /// <summary>Moments for which the music steps back.</summary>
            Special = 3,
        }

        public MixerWrapper GetMixer(MixerType type) => mixers[(int)type];

        public Task SetMusicVolumeForAllMixers(float volume) => Task.WhenAll(mixers.Select(mixer => mixer.SetMusicVolume(volume)));

        public Task SetSoundVolumeForAllMixers(float volume) => Task.WhenAll(mixers.Select(mixer => mixer.SetSoundVolume(volume)));
    }

    /// <summary>One volume for everything, and below it one for music and one for other sounds.</summary>
    public sealed class MixerWrapper
    {
        /// <summary>Seconds that a volume takes to rise and to fall.</summary>
        const float FadeIn = 2, FadeOut = 1;

        readonly SoundGroup _master;

        public MixerWrapper(Mixer.MixerType mixerType)
        {
            _master = new(mixerType.ToString());
            MusicGroup = new("Music", _master);
            SoundGroup = new("Sounds", _master);
        }

        /// <summary>Of all that goes through it.</summary>
        public float Decibels => _master.Decibels;

        public SoundGroup MusicGroup { get; }
        public SoundGroup SoundGroup { get; }

        /// <inheritdoc cref="SetVolume"/>
        public Task SetMixerVolume(float volume) => SetVolume(_master, volume);

        /// <inheritdoc cref="SetVolume"/>
        public Task SetMusicVolume(float volume) => SetVolume(MusicGroup, volume);

        /// <inheritdoc cref="SetVolume"/>
        public Task SetSoundVolume(float volume) => SetVolume(SoundGroup, volume);

        /// <summary>Fades there from wherever the volume is, also in the middle of another fade. Ends when it would be there.</summary>
        /// <param name="group">One of the three.</param>
        /// <param name="volume">From 0 to 1.</param>
        static async Task SetVolume(SoundGroup group, float volume)
        {
            float decibels = LogarithmicValue(volume);
            float seconds = decibels > group.Decibels ? FadeIn : FadeOut;
            group.Fade(decibels, seconds);
            await Wait.RealSeconds(seconds);
        }

        /// <summary>Steeper than loudness is: only silence and full volume are asked for.</summary>
        static float LogarithmicValue(float volume) => 20 * MathF.Log(MathF.Max(volume, .0001f));
    }
}
