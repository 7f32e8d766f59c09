using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration that comes from a chest of the bureau. When it is won, somebody steps out and cheers.</summary>
public sealed class SurpriseDecorBehaviour : CitySlotBehaviour<CitySurpriseDecorSlotData, CitySurpriseDecorInstanceData, PlayerCitySlotSurpriseDecor>
{
    /// <summary>Around whoever cheered. They go when nobody looks there any more.</summary>
    const float CitizenRadius = 2;

    /// <summary>It was won, and stays out of sight until its show.</summary>
    bool _skipUpdateFromProfile;

    RandomCitizenBehaviour? _citizen;

    public int ClientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    protected override bool CanShow => base.CanShow && profileSlot.IsBuilt;

    public override AssetReferenceGameObject? GetView()
    {
        if (ClientLevel < 1)
            return base.GetView();
        if (WornSkin is { } skin)
            return skin.view;
        return slotData.levels.At(ClientLevel - 1)?.levelView is { } view && !view.IsNull() ? view : slotData.mainView;
    }

    public override Task UpdateFromProfile()
    {
        if (!Interactable)
            _skipUpdateFromProfile = sceneSlot.initialLevel < 1;
        else if (_skipUpdateFromProfile)
        {
            _skipUpdateFromProfile = false;
            return Task.CompletedTask;
        }
        return base.UpdateFromProfile();
    }

    /// <summary>Shows it to the player for the first time.</summary>
    /// <param name="reward">What else was in the chest. The counters leave it out until it flies.</param>
    public async Task ShowUpgrade(FakeStack reward)
    {
        RandomCitizenBehaviour? citizen = null;
        EmojiTooltip? cheer = null;
        using (reward)
        using (AutoScreenSystem.Lock())
        using (TutorialSystem.Lock())
        {
            await ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition));
            if (reward.items.Length > 0)
                DropSystem.Drop(reward.items, Object.WorldPosition);
            reward.Dispose();
            if (_citizen.Alive() != null)
                return;
            _citizen = citizen = await SpawnCitizen();
            SoundConfig.C.buildSurpriseDecor.PlayOnceInDefault();
            await UpdateFromProfile();
            if (citizen != null)
                cheer = await citizen.PlayEmotionsAnim();
        }
        await ArchitectureBureauData.Instance.citizenTooltipDelay;
        cheer.Alive()?.Close();
        if (citizen.Alive() is { } guest)
            WatchCitizen(guest);
    }

    /// <summary>It always grows out of the ground.</summary>
    protected override void TryFadeIn() => View!.FadeIn();

    protected override async Task OnTapSlot()
    {
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        if (AnySkinAvailable)
            await ShowSkins();
        else
            await ShowName();
    }

    async Task<RandomCitizenBehaviour?> SpawnCitizen()
    {
        if (GameSceneMovables.Get(Scene) is not { } movables || await movables.SpawnEntity<RandomCitizenBehaviour>(ArchitectureBureauData.Instance.citizenEntityData) is not { } citizen)
            return null;
        citizen.Object.WorldPosition = GetEntrancePosition(MovableMoveType.Pedestrian);
        return citizen;
    }

    void WatchCitizen(RandomCitizenBehaviour citizen)
    {
        var place = Object.Parent!.AddChild(new SceneObject("Citizen's place"));
        place.WorldPosition = citizen.Object.WorldPosition;
        place.Add(new VisibilityArea
        {
            Camera = Cameras.Instance?.TerrainCamera,
            Radius = CitizenRadius,
            Changed = isVisible =>
            {
                if (isVisible)
                    return;
                citizen.DestroyObject();
                place.Destroy();
            },
        });
    }
}
