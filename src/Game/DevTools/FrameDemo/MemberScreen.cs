/*
 * Shows one member through a character viewer and lets four buttons change what it wears or how it
 * speaks. Template builds the buttons around a single screen object, which OnInitComponent later
 * gives its viewer. Greeting, changing clothes and switching voices all end in ShowModel with Talk
 * as its callback, so the member speaks after each.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.DevTools;

/// <summary>A member in a menu, as screens embed one: a tap for another line, buttons for the costume and the voice.</summary>
sealed class MemberScreen : ScreenLayer
{
    const string Category = MasterCommonsLook.CATEGORY_BAND_MENU;
    const uint Member = 11;

    CharacterCostumeViewer viewer = null!;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.StoryTypeSelect, Template, "Member");

    static SceneObject Template()
    {
        var screen = new MemberScreen();
        VaskUIButton Wears(string wear) => Button(wear, Look.Quiet, wear, 300).Calls(() => screen.Wear(wear));
        return Group("MemberScreen",
            Group("Choices", Plate("Plate", 420, 440),
                Column(Wears("casual"), Wears("stage"), Wears("lantern"),
                    Button("Voices", Look.Second, "With voice", 300).Calls(screen.UseVoices)))
            .At(300, -30)).Add(screen);
    }

    protected override void OnInitComponent()
    {
        var lines = MasterDataManager.Instance.GetMasterCommonsLookMap()!.entries!.Values.Select(look =>
            new UserCommonsLook { lookId = look.lookId });
        // Gives the user an entry for each look in the master table, and must come before Greet,
        // which initializes the viewer for the same Category.
        UserDataManager.Instance.UpdateCommonsLookMap(new() { entries = new() { [Category] = new() { entries = [.. lines] } } });
        // A viewer that still exists is kept, so a second initialization only greets again.
        if (!viewer.Exists())
            viewer = CharacterCostumeViewer.InstantiateViewer(Object);
        viewer.OnClickCharacter = viewer.Talk;
        Greet();
    }

    protected override void OnExiting() => viewer.Exit();

    protected override void OnExit() => viewer.Exited();

    void Greet()
    {
        viewer.Initialize(Category, Member, CharacterCostumeViewer.Side.Left);
        viewer.ShowModel(viewer.Talk);
    }

    void Wear(string wear)
    {
        viewer.CloseTalkWindow();
        // The key is the member number in three digits and the costume: 11 and "stage" give
        // "011_stage".
        viewer.ReloadModel($"{Member:D3}_{wear}");
        viewer.ShowModel(viewer.Talk);
    }

    void UseVoices()
    {
        // Set before Greet, so that the viewer is initialized anew with the flag already on.
        ClientConfig.IsAdditionalVoiceDL = true;
        viewer.Exit();
        Greet();
    }
}
