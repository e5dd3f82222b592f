using System.Collections;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>The members' pictures and voices. What is missing of them is a line in the log, and leaves its place empty.</summary>
partial class InGameCutinController
{
    readonly Dictionary<int, Texture?> characterSmallTextureMap = [], characterBigTextureMap = [];

    /// <summary>For each display index, those of the members who have a bond with it.</summary>
    readonly Dictionary<int, int[]> couplingTable = [];
    readonly CutinVoices voices = new();

    /// <summary>The display indexes of the members whose cards are known.</summary>
    int[] members = [];

    public Texture? SmallPictureOf(int index) => characterSmallTextureMap.GetValueOrDefault(index);

    public override IEnumerator LoadResources()
    {
        Dictionary<int, uint> characters = [];
        List<IEnumerator> loading = [];
        foreach (var member in InGameManager_.Members)
        {
            if (member.Card is not { } card)
            {
                Log.Error($"There is no card {member.SituationId} for the cut-ins");
                continue;
            }
            characters[member.Index] = card.characterId;
            loading.Add(LoadPictures(member));
        }
        members = [.. characters.Keys];
        FindPartners(characters);
        return InGameManager_.SideBySide([LoadVoices(), .. loading]);
    }

    /// <summary>Members and a line are picked once, so that the first cut-in finds its look-ups compiled.</summary>
    public override IEnumerator? Rehearse()
    {
        var (member, _) = SomeoneFor(RandomMember());
        voices.Line(CutinLine.skillStart, member);
        characterBigTextureMap.GetValueOrDefault(member);
        return null;
    }

    public override void OnExit() => Destory();

    public void Destory()
    {
        foreach (var element in Object.GetAllBelow<InGameCutinElement>())
            element.AttachTexture(null);
        characterSmallTextureMap.Clear();
        characterBigTextureMap.Clear();
        foreach (var bundle in PlayContent.VoiceBundles)
            SoundManager.Instance.RemoveSoundBundle(bundle);
    }

    IEnumerator LoadPictures(StageMember member)
    {
        var (bundle, status) = (member.CutinBundle, SituationUtility.ConvertIllustNameToTrainingStatus(member.Illust));
        var (smallName, bigName) =
            (AssetBundleNames.GetSituationCutinSmallFileName(status), AssetBundleNames.GetSituationCutinBigFileName(status));
        var small = StartRoutine(LoadPicture(bundle, smallName, characterSmallTextureMap, member.Index));
        yield return LoadPicture(bundle, bigName, characterBigTextureMap, member.Index);
        yield return small;
    }

    /// <summary>It goes to the graphics card with all other pictures of the play, in <see cref="PlayArt.MakeReady"/>.</summary>
    static IEnumerator LoadPicture(string bundle, string name, Dictionary<int, Texture?> map, int index) =>
        AssetBundleManager.Instance.LoadAssetAsync<Texture>(bundle, name, picture =>
        {
            if (picture == null)
                Log.Error($"The cut-in '{name}' of '{bundle}' is missing");
            picture?.Prepare();
            map[index] = picture;
        });

    void FindPartners(Dictionary<int, uint> characters)
    {
        foreach (var (index, character) in characters)
        {
            var bonds = MasterDataManager.Instance.CouplingTable?.GetValueOrDefault(character) ?? [];
            couplingTable[index] = [.. members.Where(other => other != index && bonds.Contains(characters[other]))];
            voices.AddMember(index, character);
            foreach (var partner in couplingTable[index])
                voices.AddPair(index, character, partner, characters[partner]);
        }
    }

    /// <summary>Only the lines of this stage are kept, so that they can be decoded before the music.</summary>
    IEnumerator LoadVoices()
    {
        var sounds = SoundManager.Instance;
        var wanted = voices.All.ToHashSet();
        foreach (var bundle in PlayContent.VoiceBundles)
            yield return sounds.LoadSoundBundleAsync(bundle, wanted);
        if (wanted.Where(cue => !sounds.ExistsCueName(cue)).ToList() is [var first, ..] missing)
            Log.Error($"{missing.Count} voices of the cut-ins are missing, such as '{first}'");
    }
}
