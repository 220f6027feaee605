using static MorvellanLogic.CustomAnalyticsEventType;

namespace MorvellanLogic;

/// <summary>Reports how far one showing of a story was watched, each milestone once.</summary>
public sealed class CutsceneLog
{
    readonly HashSet<string> usedLog = [];

    public void LogBegin() => Report(CutScene_Begin);

    public void LogNum(int num) => Report(CutScene_Num_, $"{num}");

    public void LogShowContinue() => Report(CutScene_ShowContinue);

    public void LogOnPressedContinue() => Report(CutScene_End_OnPressedContinue);

    void Report(CustomAnalyticsEventType type, string param = "")
    {
        if (!CheckDuplication(type + param))
            CustomAnalyticsManager.AddEventType(type, param);
    }

    /// <summary>Whether the milestone has been reported. It counts as reported from now on.</summary>
    public bool CheckDuplication(string name) => !usedLog.Add(name);
}
