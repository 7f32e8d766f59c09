using System.Numerics;

namespace Corvane;

/// <summary>A setting of a promotion that can be enabled or disabled. Subclasses add the values that apply while it is enabled.</summary>
public class PromoDataSetting
{
    public bool settingsEnabled;

    public virtual bool IsEnabled => settingsEnabled;
}

/// <summary>Allows a promotion to run again after it has ended.</summary>
public class RestartPromoDataSetting : PromoDataSetting
{
    public const string RESTART_TIMEOUT_PARAM_NAME = nameof(restartTimeout);

    public static readonly Duration minRestartTimeout = Duration.Zero;

    /// <summary>The minimum time from the end of one run to the start of the next.</summary>
    public Duration restartTimeout;
}

/// <summary>Limits how often a promotion opens automatically. If disabled, the limits of <see cref="GlobalConfigs"/> apply.</summary>
public class ForceShowPromoDataSetting : PromoDataSetting
{
    public const string FORCE_SHOW_LIMIT_PARAM_NAME = nameof(forceShowLimitPerPeriod);
    public const string FORCE_SHOW_TIMEOUT_PARAM_NAME = nameof(forceShowTimeoutPerPeriod);

    public int forceShowLimitPerPeriod;
    public Duration forceShowTimeoutPerPeriod;
}

/// <summary>The layout of a promotion's page, and the promotion's type for analytics.</summary>
public class PromoDataSettingsWrapper : PromoDataSetting
{
    public const string ICON_COLOR_PARAM_NAME = nameof(iconColor);
    public const string ANALYTICS_TYPE_PARAM_NAME = nameof(promoType);
    public const string LAYOUT_PARAM_NAME = nameof(promoLayout);

    /// <summary>Not used.</summary>
    public Vector4 iconColor = new(0.9764706f, 0.859f, 0.116f, 1);
    public AnalyticsPromoType promoType;
    public AssetReferenceGameObject promoLayout = new();

    public override bool IsEnabled => true;
}
