namespace Corvane;

public sealed partial class SoundConfig
{
    /// <summary>The volumes of all sounds. Each part of the game has its own <see cref="MixerWrapper"/>, so that all its sounds can fade together.</summary>
    public sealed class Mixer
    {
        public readonly MixerWrapper[] mixers = Array.ConvertAll(Enum.GetValues<MixerType>(), type => new MixerWrapper(type));

        public enum MixerType
        {
            /// <summary>The sounds of the world.</summary>
            Default = 0,
            UI = 1,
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
        /// <summary>The durations in which a volume rises from <see cref="Faint"/> to full volume and falls back to it, in seconds.</summary>
        const float FadeIn = 2, FadeOut = 1;

        /// <summary>The lowest audible volume, in decibels. If a fade spent its time below it, the sound would return late and end abruptly.</summary>
        const float Faint = -40;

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

        /// <inheritdoc cref="SetVolume"/>
        public Task SetMixerVolume(float volume) => SetVolume(_master, volume);

        /// <inheritdoc cref="SetVolume"/>
        public Task SetMusicVolume(float volume) => SetVolume(MusicGroup, volume);

        /// <inheritdoc cref="SetVolume"/>
        public Task SetSoundVolume(float volume) => SetVolume(SoundGroup, volume);

        /// <summary>Fades from the current volume to another one. Completes when the player hears no further change.</summary>
        /// <param name="volume">The new volume, from 0 to 1.</param>
        static async Task SetVolume(SoundGroup group, float volume)
        {
            float before = group.Decibels, decibels = LogarithmicValue(volume);
            if (decibels > before)
            {
                group.Decibels = MathF.Max(before, Faint);
                group.Fade(decibels, FadeIn);
                await Wait.RealSeconds(FadeIn);
                return;
            }
            group.Fade(decibels, FadeOut * (decibels - before) / Faint);
            await Wait.RealSeconds(FadeOut);
        }

        /// <summary>Converts a volume to decibels. The result is too low for values between 0 and 1, but the game only uses silence and full volume.</summary>
        static float LogarithmicValue(float volume) => 20 * MathF.Log(MathF.Max(volume, .0001f));
    }
}
