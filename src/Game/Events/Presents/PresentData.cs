using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>An entry of either list. A received present has no expiry, and its <see cref="CreatedAt"/> is the time of receipt.</summary>
public sealed record PresentData(
    ulong PresentId, string ResourceType, uint ResourceId, uint Quantity, string Reason, ulong ExpiredAt, ulong CreatedAt)
{
    public static PresentData Of(UserPresent row) =>
        new(row.presentId, row.resourceType ?? "", row.resourceId, row.quantity, row.reason ?? "", row.expiredAt, row.createdAt);

    public static PresentData Of(UserPresentHistory row) =>
        new(row.presentHistoryId, row.resourceType ?? "", row.resourceId, row.quantity, row.reason ?? "", 0, row.createdAt);
}

/// <summary>Some entries of either list, and how many the whole list has.</summary>
public sealed record PresentPage(IReadOnlyList<PresentData> Entries, ulong RecordCount)
{
    public static PresentPage Of(UserPresentList? list) =>
        new([.. list?.entries?.Select(PresentData.Of) ?? []], list?.pagination?.record ?? 0);

    public static PresentPage Of(UserPresentHistoryList list) =>
        new([.. list.entries?.Select(PresentData.Of) ?? []], list.pagination?.record ?? 0);
}
