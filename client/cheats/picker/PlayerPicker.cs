using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>The part of the <see cref="AdminScreen"/> in which developers choose the player: a known one, one with a certain ID, or a new one.</summary>
sealed class PlayerPicker
{
    readonly ProfilePrefs _prefs = ProfilePrefs.Get();
    List<Snapshot> _snapshots = [.. Snapshot.GetAll()];

    /// <summary>The selected player. Null if the developer has typed an ID instead.</summary>
    ProfileInfo? _profile;

    /// <summary>The content of the field for an ID. It only counts while <see cref="_profile"/> is null.</summary>
    string _typedId = "";
    int _idTypeIndex;

    public PlayerPicker() => Select(LastProfile);

    /// <summary>The saved farm with which a new player starts. Null if none is selected.</summary>
    public Snapshot? Farm { get; private set; }

    /// <summary>The name of the selected player. For a saved farm, it says "from the snapshot", in Russian like the label in front of it.</summary>
    public string Name => Farm != null ? $"из снэпшота {Farm.ProfileName}" : _profile?.GetProfileName() ?? _typedId;

    ProfileInfo LastProfile => _prefs.ProfilesList.ElementAt(_prefs.SelectedProfileIndex);

    /// <summary>Returns how the selected player logs in. On the built-in server, a typed ID is always that of a device.</summary>
    public ProfileConfig GetProfile(ServerVersionInfo server)
    {
        if (_profile != null)
            return _profile.ToProfileConfig();
        var idType = server.IsRemote ? Enum.GetValues<ProfileConfig.IdType>()[_idTypeIndex] : ProfileConfig.IdType.DeviceId;
        return new(_typedId, idType);
    }

    public void Draw(DebugGui gui, bool isRemote)
    {
        gui.Separator();
        foreach (var profile in _prefs.ProfilesList)
            if (gui.ChoiceButton(profile.GetProfileName(full: true), isChosen: profile == _profile && Farm == null))
                Select(profile);
        DrawIdField(gui, isRemote);
        if (_snapshots.Count > 0)
            DrawSnapshots(gui);
    }

    void DrawIdField(DebugGui gui, bool isRemote)
    {
        using var row = gui.BeginHorizontalWithLabel("Id");
        if (gui.Field("", ref _typedId))
            Select(_typedId == "" ? LastProfile : null);
        if (isRemote)
            gui.Choice("", ref _idTypeIndex, Enum.GetNames<ProfileConfig.IdType>());
        // Despite its position, this button clears the list of players, not the field.
        if (gui.Button("Clear"))
            ClearProfiles();
    }

    /// <summary>Deletes all players in the list, and their farms on this device. Keeps only the player who logs in with the device's own ID.</summary>
    void ClearProfiles()
    {
        LocalServerControllerBinding.DeleteProfiles(except: LocalServerControllerBinding.Accounts.GetProfileIds(ProfileConfig.DefaultDeviceId));
        _prefs.ClearProfiles();
        Select(LastProfile);
    }

    void DrawSnapshots(DebugGui gui)
    {
        gui.Separator();
        foreach (var snapshot in _snapshots)
        {
            bool isChosen = snapshot == Farm;
            // A second click leaves the new player without a saved farm.
            if (gui.ChoiceButton(snapshot.ToString(), isChosen))
                Select(ProfileInfo.NewProfile, isChosen ? null : snapshot);
        }
        if (!gui.Button("Remove snapshots"))
            return;
        Snapshot.RemoveAll();
        _snapshots = [];
        Farm = null;
    }

    void Select(ProfileInfo? profile, Snapshot? farm = null)
    {
        _profile = profile;
        Farm = farm;
    }
}
