using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration from a chest of the architecture bureau. When the player gets it, a citizen appears and celebrates.</summary>
public sealed class SurpriseDecorBehaviour : CitySlotBehaviour<CitySurpriseDecorSlotData, CitySurpriseDecorInstanceData, PlayerCitySlotSurpriseDecor>
{
    /// <summary>The radius of the area around the celebrating citizen, in world units. The citizen is removed when this area is no longer visible.</summary>
    const float CitizenRadius = 2;

    /// <summary>Whether to skip the next update, when the lot has become interactable.</summary>
    /// <remarks>
    /// That happens as soon as the decoration comes out of its chest, while the chest's screen still covers the town. After that,
    /// <see cref="ShowUpgrade"/> moves the camera to the lot and shows the decoration.
    /// </remarks>
    bool _skipUpdateFromProfile;

    /// <summary>The citizen who celebrated the last upgrade. Stays beside the decoration until the player can no longer see that place.</summary>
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

    /// <summary>Moves the camera to the decoration and shows its new level, with a citizen who celebrates.</summary>
    /// <param name="reward">The items that were in the same chest as the decoration. The counters don't include them yet.</param>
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
            // The counters include the items as soon as these fly there, not only at the end of the celebration.
            reward.Dispose();
            // Only one citizen can celebrate here at a time.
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

    /// <summary>Always animates the decoration growing out of the ground when it appears. The base class does this only on some lots.</summary>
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
        if (GameSceneMovables.Get(Scene) is not { } movables)
            return null;
        var citizen = await movables.SpawnEntity<RandomCitizenBehaviour>(ArchitectureBureauData.Instance.citizenEntityData);
        citizen?.Object.WorldPosition = GetEntrancePosition(MovableMoveType.Pedestrian);
        return citizen;
    }

    /// <summary>Removes the citizen as soon as the player can't see the place of the celebration any more.</summary>
    void WatchCitizen(RandomCitizenBehaviour citizen)
    {
        var marker = Object.Parent!.AddChild(new SceneObject("Citizen's place"));
        marker.WorldPosition = citizen.Object.WorldPosition;
        marker.Add(new VisibilityArea
        {
            Camera = Cameras.Instance?.TerrainCamera,
            Radius = CitizenRadius,
            Changed = isVisible =>
            {
                if (isVisible)
                    return;
                citizen.DestroyObject();
                marker.Destroy();
            },
        });
    }
}
