/*
 * Plays sounds through SoundConfig and emitters in a running game, and checks which clips are
 * heard, how loud they are and when they end. Playing lists the clips of the emitters in
 * SoundEmitters.Runtime, while Sources counts the audio sources on the object of a scene emitter.
 * Fades and clips take app time, so the tests move it with Advance and look at volumes in the
 * middle and at the end. The exact steps depend on the lengths of the clips and fades.
 */
using Corvane.Modules;
using static Corvane.SoundConfig.Mixer;

namespace Corvane.Client.Tests;

public sealed class SoundTests : GameTests
{
    static IEnumerable<string> Playing => SoundEmitters.Runtime.Select(emitter => emitter.ClipGUID);

    [Fact]
    public void SoundEndsAutomaticallyOrWithItsCondition()
    {
        var sounds = SoundConfig.C;
        var source = Engine.App.Scenes.Persistent.Add(new SceneObject());
        sounds.defaultButtonClick.PlayOnceInUI();
        // Adds nothing to the list, because the same clip is already playing. The single levelup
        // below does play, as it is the first of its kind.
        sounds.defaultButtonClick.PlayOnceInUI(isSingle: true);
        sounds.levelup.PlayOnceInUI(isSingle: true);
        bool holds = true;
        sounds.harvest.PlayWhileInDefault(() => holds);
        // Both sounds belong to one object. When the shorter one ends, the other continues.
        sounds.defaultButtonClick.PlayEntityInDefault(source);
        sounds.levelup.PlayEntityInDefault(source);
        // A sound without a clip is ignored, so the list has five entries for seven calls.
        default(SoundData).PlayOnceInUI();
        Assert.Equal(["tap", "levelUp", "harvest", "tap", "levelUp"], Playing);

        Game.App.Advance(1);
        // Both taps have ended by now. The harvest goes on only because its condition holds.
        Assert.Equal(["levelUp", "harvest", "levelUp"], Playing);
        Assert.True(source.Get<AudioSource>()!.isPlaying);
        holds = false;
        Game.App.Frames(3);
        Assert.Equal(["levelUp", "levelUp"], Playing);
        // Kept in a variable because the object that owns it is destroyed next. The sound outlives
        // its object for some frames and is silent 1.2 seconds later.
        var last = source.Get<AudioSource>()!;
        source.Destroy();
        Game.App.Frames(3);
        Assert.True(last.isPlaying);
        Game.App.Advance(1.2f);
        Assert.False(last.isPlaying);
        Game.App.Advance(1.8f);
        Assert.Empty(Playing);
        // The objects that carried the sounds must be gone too, or they would pile up in the
        // persistent scene.
        Assert.DoesNotContain(Engine.App.Scenes.Persistent.Roots, root => root.Name.StartsWith("sound ", StringComparison.Ordinal));
    }

    [Fact]
    public void PaymentSoundDependsOnWhatIsSpent()
    {
        var plank = ItemStack.Item(GameData.All<ItemData>().First(item => item.category == ItemData.Category.Materials), 1);
        var wheat = ItemStack.Item(GameData.All<ItemData>().First(item => item.category == ItemData.Category.Crop), 1);
        (ItemStack[] Spent, string? Sound)[] cases =
        [
            ([plank, ItemStack.Money(5), ItemStack.Cash(1)], "gems"),
            ([plank, ItemStack.Money(5)], "coins"),
            ([wheat, plank], "build"),
            ([wheat, ItemStack.None], null),
        ];
        foreach (var (spent, sound) in cases)
        {
            // Ends the sounds of the previous case. SingleOrDefault would throw if two were
            // listed.
            GameRun.End();
            spent.PlaySpendResources();
            Assert.Equal(sound, Playing.SingleOrDefault());
        }
    }

    [Fact]
    public void MutedMusicReturnsAndFollowsTheSettings()
    {
        var world = SoundWorldComponent.Get()!;
        var mixer = SoundConfig.C.mixer.GetMixer(MixerType.Default);
        world.MuteMusic(1);
        Game.App.Advance(.5f);
        // Half a second into the mute, the music is on its way down and not yet silent.
        Assert.InRange(mixer.MusicGroup.Decibels, -30, -10);
        Game.App.Advance(1);
        // The settings take effect in the mixer with UpdateState, so each change is followed by
        // this call.
        new Status.UpdateSoundSettings { soundOff = true }.Run();
        world.UpdateState();
        Game.App.Advance(.4f);
        Assert.True(mixer.MusicGroup.Decibels < -60);
        Game.App.Advance(4);
        // The mute has ended by itself and the music is back at full level, while the sounds are
        // off.
        Assert.Equal((0, true), (mixer.MusicGroup.Decibels, mixer.SoundGroup.Decibels < -80));

        // Only musicOff is set, so soundOff falls back to false. This is why the sounds are at 0
        // decibels again below.
        new Status.UpdateSoundSettings { musicOff = true }.Run();
        world.UpdateState();
        Game.App.Advance(2.5f);
        Assert.Equal((true, 0), (mixer.MusicGroup.Decibels < -80, mixer.SoundGroup.Decibels));
        new Status.UpdateSoundSettings().Run();
        world.UpdateState();
        Game.App.Advance(1);
        // The music comes back in a fade: one second after the change it is still well below full
        // level.
        Assert.InRange(mixer.MusicGroup.Decibels, -30, -10);
        Game.App.Advance(1.5f);
    }

    /// <summary>If a new race starts right after another one, only the race must be audible, not the farm.</summary>
    [Fact]
    public void OnlyTheLastActivatedMixerIsAudible()
    {
        var world = SoundWorldComponent.Get()!;
        foreach (var mixerType in (MixerType[])[MixerType.MiniGame, MixerType.Default, MixerType.MiniGame])
        {
            world.SetActiveMixer(mixerType);
            // Shorter than the wait after the loop, so the mixers are switched again soon after
            // the last change.
            Game.App.Advance(.5f);
        }
        Game.App.Advance(4);
        var mixer = SoundConfig.C.mixer;
        Assert.Equal((true, 0), (mixer.GetMixer(MixerType.Default).Decibels < -80, mixer.GetMixer(MixerType.MiniGame).Decibels));
        // The mixers are reached through the static SoundConfig.C, so the test goes back to the
        // default one and leaves time for the fade.
        world.SetActiveMixer(MixerType.Default);
        Game.App.Advance(4);
    }

    [Fact]
    public void SceneEmittersFadeAndPause()
    {
        var tap = new SoundData { asset = { guid = "tap" } };
        var birds = new SoundEmitter { sounds = [tap], minPause = 1, maxPause = 1, startWithPause = false };
        // The volume rises to .5 within one second. After half a second it is therefore near .25,
        // inside the range checked below.
        var stream = new SoundEmitterLoop { sound = new() { asset = { guid = "water" }, minVolume = .5f, maxVolume = .5f }, fadeTime = 1 };
        var dog = new SoundEmitterSequiential { sounds = [tap] };
        foreach (var emitter in (SoundEmitterBase[])[birds, stream, dog])
            Engine.App.Scenes.Persistent.Add(emitter);
        dog.PlayRandomSound();
        // The second call doesn't add a source: the dog has a single one afterwards.
        dog.PlayRandomSound();
        Game.App.Advance(.1f);
        Assert.Equal((1, 1), (Sources(birds), Sources(dog)));
        Game.App.Advance(.4f);
        Assert.InRange(stream.Object.Get<AudioSource>()!.volume, .1f, .4f);
        Game.App.Advance(.4f);
        // At .9 seconds the tap is over. The birds are in their pause of one second, and the dog
        // waits for another call.
        Assert.Equal((0, 0), (Sources(birds), Sources(dog)));
        Game.App.Advance(2);
        Assert.Equal(.5f, stream.Object.Get<AudioSource>()!.volume);
        Assert.True(stream.Object.Get<AudioSource>()!.isPlaying);
    }

    /// <summary>The clip of the murmur is made for a loop, so its end is as loud as the rest.</summary>
    [Fact]
    public void MurmurFadesOutAtTheEndOfItsClip()
    {
        var murmur = Engine.App.Scenes.Persistent.Add(
            new SoundEmitter { sounds = [new() { asset = { guid = "crowd" } }], minPause = 9, maxPause = 9, startWithPause = false, fadeTime = .5f });
        Game.App.Until(() => Sources(murmur) == 1);
        var source = murmur.Object.Get<AudioSource>()!;
        Game.App.Advance(4);
        Assert.Equal(1, source.volume);
        // Stops at whichever comes first. If the source were destroyed while still audible, the
        // next check would fail, so the volume must reach zero before that.
        Game.App.Until(() => source.IsDestroyed || source.volume == 0);
        Assert.False(source.IsDestroyed);
    }

    /// <summary>A player can harvest nine fields in a second. Together they must not be louder than the fanfare for a new level.</summary>
    [Fact]
    public void EqualSoundsInQuickSuccessionGetQuieter()
    {
        float loudness = 0;
        for (int i = 0; i < 9; i++)
        {
            SoundConfig.C.harvest.PlayOnceInDefault();
            // Adds up the power of the sounds, which grows with the square of the volume. Nine
            // sounds at full volume would give 9, but at most 2 is allowed.
            loudness += MathF.Pow(SoundEmitters.Runtime.Last().Source.volume, 2);
            Game.App.Advance(.11f);
        }
        Assert.InRange(loudness, 1, 2);
        Game.App.Advance(1);
        SoundConfig.C.harvest.PlayOnceInDefault();
        // After a pause of one second a harvest is at full volume again. Single also proves that
        // the nine sounds before have ended.
        Assert.Equal(1, SoundEmitters.Runtime.Single().Source.volume);
    }

    static int Sources(Component emitter) => emitter.Object.Components.ToArray().OfType<AudioSource>().Count();
}
