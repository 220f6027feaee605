/*
 * Reports game events and purchases to Analytics, and registers the component that Instance
 * returns. The tracking methods are static and use no instance state, so they don't depend on a
 * registered component. The methods ending in All forward to their Firebase counterparts, which
 * make the actual Analytics calls.
 */
using System.Diagnostics.CodeAnalysis;
using static MorvellanCore.MorvellanCoreUtil;

namespace MorvellanCore;

/// <summary>
/// Members are reported under their own names, so renaming one changes the event that Analytics
/// receives.
/// </summary>
public enum ETrackingEvent
{
    AppOpen,
    CombatEnd,
    GameEnd,
    GameDefeat,
    GameVictory,
    GameWithdraw,
    Playtime10,
    Playtime30,
    Playtime60,
    Playtime90,
    RevenueIAAReward,
    RevenueIAP,
}

/// <summary>
/// A product's store price in the local currency, with the currency's ISO 4217 code.
/// </summary>
public record StoreProduct(decimal Price, string Currency);

public class MeasurementManager : Component
{
    public static MeasurementManager? Instance => Only<MeasurementManager>.Instance;

    protected override void OnCreate() => Only<MeasurementManager>.KeepNewest(this);

    public static void TrackEventFirebase(ETrackingEvent trackEvent) =>
        Analytics.LogEvent(trackEvent.ToString());

    /// <summary>
    /// Accepts names outside ETrackingEvent and, unlike the enum overload, also writes them to the
    /// log.
    /// </summary>
    public static void TrackEventFirebase(string eventName)
    {
        Analytics.LogEvent(eventName);
        Log("TrackEvent by name: " + eventName);
    }

    public static void TrackEventAll(ETrackingEvent trackingEvent) =>
        TrackEventFirebase(trackingEvent);

    /// <summary>
    /// The price goes from decimal to double, so the reported amount is a binary approximation.
    /// </summary>
    public static void TrackRevenueEventFirebase(StoreProduct product) =>
        Analytics.LogEvent(
            nameof(ETrackingEvent.RevenueIAP),
            ("amount", (double)product.Price),
            ("currency", product.Currency)
        );

    public static void TrackRevenueEventAll(StoreProduct product)
    {
        Log("TrackEvent Revenue");
        TrackRevenueEventFirebase(product);
    }

    /// <summary>Does nothing: advert revenue is not reported.</summary>
    [SuppressMessage("Style", "IDE0060", Justification = "Advert revenue is not reported.")]
    public static void TrackAdEventAdjust(object adValue) { }

    /// <summary>
    /// Ignores both arguments and writes only a log line; nothing reaches Analytics.
    /// </summary>
    [SuppressMessage("Style", "IDE0060", Justification = "Advert revenue is not reported.")]
    public static void TrackAdEventAppsFlyer(
        object adValue,
        Dictionary<string, string> additionalParams
    ) => Log("TrackEvent Ad");
}
