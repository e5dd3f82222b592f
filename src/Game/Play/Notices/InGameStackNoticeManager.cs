using System.Text;

namespace Lanelight.Play;

/// <summary>Shows notices during a play, each in a slot until it has ended. One that comes while another shows waits a moment.</summary>
public sealed class InGameStackNoticeManager : PlayComponent
{
    const int Slots = 5;
    const float WaitBehindOthers = 0.25f;

    readonly (StackNoticeBase? Notice, float Wait, bool HasBegun)[] currentPlayingDataArray = new (StackNoticeBase?, float, bool)[Slots];
    readonly StringBuilder text = new(256);
    string levelWord = "";

    public required SkillNoticePlayer SkillPlayer { get; init; }

    public void AwakeStart() => levelWord = ColorUtility.StringColorTypeDictionary[ColorUtility.StringColorType.Orange] + Word("word_lv");

    /// <summary>Names the skill that the next notice is about.</summary>
    public void SetSkillData(SituationSkillData data) => SkillPlayer.SkillData = data;

    /// <summary>A skill's notice: its headline, the skill's name and what it does.</summary>
    public void Play(string strValue, string strValue2, string strValue3)
    {
        var (slot, isAlone) = (-1, true);
        for (var i = Slots - 1; i >= 0; i--)
            if (currentPlayingDataArray[i].Notice == null)
                slot = i;
            else
                isAlone = false;
        if (slot < 0)
        {
            Log.Error("More notices at once than there are places");
            return;
        }
        currentPlayingDataArray[slot] = (SetUpSkill(strValue, strValue2, strValue3), isAlone ? 0 : WaitBehindOthers, false);
    }

    internal SkillNoticePlayer SetUpSkill(string headline, string name, string description)
    {
        (SkillPlayer.FirstLabel.Text, SkillPlayer.SecondLabel.Text) = (headline, name);
        var level = SkillPlayer.SkillData?.skill?.level ?? 0;
        SkillPlayer.ThirdLabel.SetText(text.Clear().Append(description).Append('\n').Append(levelWord).Append(level).Append("[-]"));
        return SkillPlayer;
    }

    protected override void OnLateUpdate()
    {
        foreach (ref var slot in currentPlayingDataArray.AsSpan())
        {
            if (slot.Notice == null || (slot.Wait -= Time.Delta) > 0)
                continue;
            if (!slot.HasBegun)
                slot.Notice.Play();
            slot.HasBegun = true;
            if (!slot.Notice.IsPlaying)
                slot = default;
        }
    }
}
