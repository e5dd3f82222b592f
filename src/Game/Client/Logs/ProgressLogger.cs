namespace Lanelight.Client;

/// <summary>Notes how far the players of a co-op play have come with its result.</summary>
public static class ProgressLogger
{
    public enum ProgressType { WaitMember, ReadyClearAPI, WaitReleaseLoading, StartResult }

    public static void Log(ProgressType progressType, string additiveValue) =>
        SystemLog.Instance.PrintLog(SystemLog.eLogType.Log, $"[InGameProgressLogger] progress type : {progressType}{additiveValue}");
}
