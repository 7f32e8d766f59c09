using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Reports to analytics how long each step of the start takes, and how much was downloaded for it.</summary>
public sealed class AnalyticsLoadingScope : IDisposable
{
    readonly HashSet<BundlerAssetList.Entry> _downloads = [];
    readonly List<double> _megabitsPerSecond = [];
    readonly bool _isNewVersion = Analytics.IsNewVersion;
    BundlerProvider? _provider;
    double? _lastStepTime;

    /// <summary>Starts to count the downloads of a provider. Must be called only once.</summary>
    public void SetProvider(BundlerProvider provider)
    {
        _provider = provider;
        provider.OnBundleDownloaded += OnBundleDownloaded;
    }

    public void ClientTrack(LoadingStep step)
    {
        double now = App.Clock.Now, duration = now - (_lastStepTime ?? now);
        _lastStepTime = now;
        double size = _downloads.Sum(bundle => (double)bundle.size) / MemoryController.MiB;
        _downloads.Clear();
        double speed = _megabitsPerSecond.DefaultIfEmpty().Average();
        _megabitsPerSecond.Clear();
        AnalyticsEvent.Loading(step, (float)duration, (float)size, (float)speed, Analytics.InternetReachability, _isNewVersion).ClientTrack();
    }

    public void Dispose() => _provider?.OnBundleDownloaded -= OnBundleDownloaded;

    void OnBundleDownloaded(BundlerAssetList.Entry bundle, double seconds)
    {
        if (_downloads.Add(bundle) && seconds > 0)
            _megabitsPerSecond.Add(bundle.size * 8.0 / MemoryController.MiB / seconds);
    }
}
