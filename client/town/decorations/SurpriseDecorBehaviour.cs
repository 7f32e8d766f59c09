using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>The lot of a decoration that the player gets from a chest of the architecture bureau. It is empty until then.</summary>
public sealed class SurpriseDecorBehaviour : CitySlotBehaviour<CitySurpriseDecorSlotData, CitySurpriseDecorInstanceData, PlayerCitySlotSurpriseDecor>
{
    /// <summary>The citizen who celebrates the new decoration. Stays until the player looks elsewhere.</summary>
    RandomCitizenBehaviour? _citizen;

    /// <summary>The visible level, or 0 without a decoration. In a locked district, the level that the lot gets when the district is unlocked.</summary>
    public int ClientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    protected override bool CanShow => base.CanShow && profileSlot.IsBuilt;

    /// <summary>Whether the decoration comes from a chest, after which <see cref="ShowUpgrade"/> reveals it. Others come with their district.</summary>
    bool skipUpdateFromProfile => sceneSlot.initialLevel < 1;

    public override AssetReferenceGameObject? GetView()
    {
        if (ClientLevel < 1)
            return base.GetView();
        var levelView = slotData.levels.At(ClientLevel - 1)?.levelView;
        return WornSkin?.view ?? (levelView.IsNull() ? slotData.mainView : levelView);
    }

    /// <summary>Takes the player from the opened chest to the lot, and reveals the new decoration.</summary>
    /// <param name="reward">The other items from the chest. The counters don't include them yet.</param>
    public async Task ShowUpgrade(FakeStack reward)
    {
        using var quietScreens = AutoScreenSystem.Lock();
        using var quietTutorials = TutorialSystem.Lock();
        await DropAtLot(reward);
        // The citizen is only there if the decoration was already revealed.
        if (_citizen.Alive() == null)
            await Celebrate();
    }

    protected override Task ShowAvailable() => skipUpdateFromProfile ? Task.CompletedTask : UpdateFromProfile();

    /// <summary>Always animates the decoration growing out of the ground when it appears. The base class does this only on some lots.</summary>
    protected override void TryFadeIn() => View!.FadeIn();

    protected override Task OnTapSlot()
    {
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        return AnySkinAvailable ? ShowSkins() : ShowName();
    }

    /// <summary>Moves the camera to the lot. From there, the items then fly to the counters, which include them from this moment on.</summary>
    async Task DropAtLot(FakeStack reward)
    {
        using var hiddenFromCounters = reward;
        await ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition));
        if (reward.items.Length > 0)
            DropSystem.Drop(reward.items, Object.WorldPosition);
    }

    /// <summary>Reveals the decoration, beside a citizen. Completes when the citizen has begun to cheer.</summary>
    async Task Celebrate()
    {
        if (GameSceneMovables.Get(Scene) is { } movables)
            _citizen = await movables.SpawnEntity<RandomCitizenBehaviour>(ArchitectureBureauData.Instance.citizenEntityData);
        _citizen?.Object.WorldPosition = GetEntrancePosition(MovableMoveType.Pedestrian);
        SoundConfig.C.buildSurpriseDecor.PlayOnceInDefault();
        await UpdateFromProfile();
        if (_citizen is not { } citizen)
            return;
        var cheer = await citizen.PlayEmotionsAnim();
        EndCelebration(citizen, cheer).Forget();
    }

    /// <summary>Closes the citizen's tooltip after a while, and then removes the citizen as soon as the player looks elsewhere.</summary>
    static async Task EndCelebration(RandomCitizenBehaviour citizen, EmojiTooltip cheer)
    {
        await ArchitectureBureauData.Instance.citizenTooltipDelay;
        cheer.Alive()?.Close();
        if (citizen.IsDestroyed)
            return;
        var area = citizen.Object.Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Radius = 2 });
        area.Changed = isVisible =>
        {
            if (!isVisible)
                citizen.DestroyObject();
        };
    }
}
