/*
 * Keeps the choice that card lists are filtered and sorted by, shows it on a bar and lets the
 * player change it. Init reads it from the cached data; later it changes by the order button, or
 * by OK in a DeckSortDialog, which replaces everything but the order. Both ways end in
 * reloadDisplay, which redraws the bar, tells the owner through its callback and saves. The places
 * in Attributes and Bands link signs, check boxes and restored flags, so a change to either array
 * must be followed in Init.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Cards.ConstantValue;

namespace Lanelight.Cards;

/// <summary>The sort bar above a card list. All lists share its choice, which is saved at each change.</summary>
public sealed class SituationSortManager : Component
{
    /// <summary>Width of the bar with its two buttons alone, and with the filter's signs beside them.</summary>
    public const float Width = 330, WidthWithFilter = 830;

    /// <summary>The filters in the order in which they are shown.</summary>
    internal static readonly SituationAttribute[] Attributes =
        [SituationAttribute.Powerful, SituationAttribute.Cool, SituationAttribute.Pure, SituationAttribute.Happy];

    /// <summary>
    /// Band ids in the order of display, not of number: place 2 holds id 4, and place 4 holds id 3.
    /// Code that expects a place must not be given an id.
    /// </summary>
    internal static readonly uint[] Bands = [1, 2, 4, 5, 3];

    List<SituationAttribute> showCheckBoxAttributeList = [];
    List<MasterBand> showCheckBoxMasterBandList = [];
    SortKey checkedRadioButtonIndex;
    SortingOrder sortingOrder;
    Action? onClickSortButtonCallback;

    public required Label SortButtonLabel { get; init; }

    public required Label SortingOrderButtonLabel { get; init; }

    /// <summary>One for each attribute, then one for each band; those that are filtered out are pale. A narrow bar has none.</summary>
    public required Widget[] FilterSigns { get; init; }

    /// <summary>The bar around its object's place, 52 high.</summary>
    public static SituationSortManager Template(bool showsFilter = false)
    {
        // The parts are placed from the bar's left end. In a narrow bar that is -165, with the
        // sort button from -165 to 45 and the order button from 55 to 165. In a wide one it is
        // -415, and the filter's collider, 480 wide around 175, reaches from -65 to the right end
        // at 415.
        var left = -(showsFilter ? WidthWithFilter : Width) / 2;
        var face = Picture("SortButton", "list_normal", 210, 48).At(left + 105, 0);
        var key = Label("Label", Type.Row).ToTheRight().Within(140).At(-87, 0);
        var sort = face.Object.AddChild(key).Add(new BoxCollider())
            .Put(new VaskUIButton { Look = Look.List, Label = key, ClickSE = ClickSEType.Decide1 });
        var order = Button("OrderButton", Look.Quiet, "", 110, 48).At(left + Width - 55, 1);
        var bar = new SituationSortManager
        {
            SortButtonLabel = key,
            SortingOrderButtonLabel = order.Label!,
            FilterSigns = showsFilter ? [.. Attributes.Select(AttributeSign), .. Bands.Select(BandSign)] : [],
        };
        var root = Group("SortBar", sort.Calls(bar.OnClickSortButton), order.Calls(bar.OnClickSortOrderButton));
        // A tap on the signs opens the same dialog as the sort button.
        if (showsFilter)
            root.AddChild(Group("Filter", Row(10, [.. bar.FilterSigns.Select(sign => sign.Object)])).At(left + Width + 260, 0)
                .Add(new BoxCollider { Size = new(480, 52) })
                .Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 }).Calls(bar.OnClickSortButton));
        return root.Put(bar);
    }

    /// <summary>The callback comes after each change of the choice; it is to load the list again.</summary>
    public void RegisterCallbackOnClickSortButton(Action callback) => onClickSortButtonCallback = callback;

    /// <summary>Restores the saved choice.</summary>
    public void Init()
    {
        // With nothing saved yet, the defaults of a new object are the choice.
        var saved = PersistentDataUtility.LoadInAppCacheData() ?? new();
        // A saved index above skillLevel is taken as skillLevel, so no larger number reaches the
        // cast.
        checkedRadioButtonIndex = (SortKey)Math.Min(saved.radioButtonSortIndex, (uint)SortKey.skillLevel);
        // 0 is read as desc, any other number as asc. saveSortSettings writes the enum's own
        // value, so the two agree as long as desc is 0 and asc is not.
        sortingOrder = saved.sortingOrder == 0 ? SortingOrder.desc : SortingOrder.asc;
        bool[] attributes =
        [
            saved.checkBoxFlagShowSettingAttributePowerful, saved.checkBoxFlagShowSettingAttributeCool,
            saved.checkBoxFlagShowSettingAttributePure, saved.checkBoxFlagShowSettingAttributeHappy,
        ];
        // Follows the order of Bands, so ids 1, 2, 4, 5, 3, because the flags are picked by place
        // below. A flag in another place would restore the wrong band's setting.
        bool[] bands =
        [
            saved.checkBoxFlagShowSettingBandCorvanta, saved.checkBoxFlagShowSettingBandEbbenhall,
            saved.checkBoxFlagShowSettingBandSolvinette,
            saved.checkBoxFlagShowSettingBandNightvane, saved.checkBoxFlagShowSettingBandTamberlux,
        ];
        showCheckBoxAttributeList = [.. Attributes.Where((_, i) => attributes[i])];
        showCheckBoxMasterBandList = MasterBands(i => bands[i]);
        // Only redraws the bar. The callback isn't called, so the owner has to see to the first
        // load of its list.
        ShowChoice();
    }

    public SortingOrder GetSortingOrder() => sortingOrder;

    public SortKey GetCheckedRadioButtonIndex() => checkedRadioButtonIndex;

    /// <summary>
    /// Hands out the list itself, not a copy. OK in the dialog puts a new list in its place and
    /// leaves this one unchanged.
    /// </summary>
    public List<SituationAttribute> GetShowCheckBoxAttributeList() => showCheckBoxAttributeList;

    public List<MasterBand> GetShowCheckBoxMasterBandList() => showCheckBoxMasterBandList;

    public void OnClickSortButton()
    {
        // Declared apart from the call, as the lambda needs a variable that is already assigned.
        // It reads the variable only when OK is pressed, and by then it holds the dialog.
        DeckSortDialog dialog = null!;
        dialog = Dialogs.Show<DeckSortDialog>(() => onPressSortDialogOkButton(dialog));
        // The dialog keeps the player's ticks in its own boxes, so the choice here stays as it was
        // unless OK is pressed.
        dialog.SetupDisplay(showCheckBoxAttributeList, showCheckBoxMasterBandList, checkedRadioButtonIndex);
    }

    public void OnClickSortOrderButton()
    {
        sortingOrder = sortingOrder == SortingOrder.asc ? SortingOrder.desc : SortingOrder.asc;
        reloadDisplay();
    }

    /// <summary>The bands at those places of <see cref="Bands"/> that are chosen.</summary>
    internal static List<MasterBand> MasterBands(Func<int, bool> isChosen) =>
        [.. Bands.Where((_, i) => isChosen(i)).Select(MasterDataManager.Instance.GetMasterBand).OfType<MasterBand>()];

    internal static Sprite AttributeSign(SituationAttribute attribute) =>
        Picture(attribute.ToString(), SituationUtility.GetAttributeIconSpriteName(attribute.ToString()), 44, 44);

    internal static Sprite BandSign(uint id)
    {
        var band = UserGameDataUtility.PictureNameOf(id)!;
        return Picture(band, $"icon_band_{band}", 42, 42);
    }

    void onPressSortDialogOkButton(DeckSortDialog dialog)
    {
        showCheckBoxAttributeList = dialog.GetCheckBoxAttributeList();
        // MasterBands leaves out ids without master data, so there can be fewer bands than ticks.
        showCheckBoxMasterBandList = dialog.GetCheckBoxMasterBandList();
        checkedRadioButtonIndex = dialog.GetCheckedRadioButtonIndex();
        reloadDisplay();
    }

    /// <summary>
    /// The callback runs before the save, so it has to take the new choice from this object's
    /// getters and not from the saved data.
    /// </summary>
    void reloadDisplay()
    {
        ShowChoice();
        onClickSortButtonCallback?.Invoke();
        saveSortSettings();
    }

    /// <summary>
    /// Zip pairs signs and flags by place, four attributes and then five bands, just as Template
    /// made them. A narrow bar has no signs, so there the loop does nothing.
    /// </summary>
    void ShowChoice()
    {
        SortButtonLabel.Text = Word($"band_sortingKind_{checkedRadioButtonIndex}");
        SortingOrderButtonLabel.Text = Word($"band_sortingOrder_{sortingOrder}");
        foreach (var (sign, isShown) in FilterSigns.Zip([.. Attributes.Select(Shows), .. Bands.Select(Shows)]))
            sign.Alpha = isShown ? 1 : 0.2f;
    }

    /// <summary>
    /// Looks each flag up by its attribute or band id, so unlike Init it doesn't depend on the
    /// order of the arrays.
    /// </summary>
    void saveSortSettings() => PersistentDataUtility.ChangeInAppCacheData(saved =>
    {
        saved.checkBoxFlagShowSettingAttributePowerful = Shows(SituationAttribute.Powerful);
        saved.checkBoxFlagShowSettingAttributeCool = Shows(SituationAttribute.Cool);
        saved.checkBoxFlagShowSettingAttributePure = Shows(SituationAttribute.Pure);
        saved.checkBoxFlagShowSettingAttributeHappy = Shows(SituationAttribute.Happy);
        saved.checkBoxFlagShowSettingBandCorvanta = Shows(bandId: 1);
        saved.checkBoxFlagShowSettingBandEbbenhall = Shows(bandId: 2);
        saved.checkBoxFlagShowSettingBandTamberlux = Shows(bandId: 3);
        saved.checkBoxFlagShowSettingBandSolvinette = Shows(bandId: 4);
        saved.checkBoxFlagShowSettingBandNightvane = Shows(bandId: 5);
        (saved.radioButtonSortIndex, saved.sortingOrder) = ((uint)checkedRadioButtonIndex, (uint)sortingOrder);
    });

    bool Shows(SituationAttribute attribute) => showCheckBoxAttributeList.Contains(attribute);

    bool Shows(uint bandId) => showCheckBoxMasterBandList.Exists(band => band.bandId == bandId);
}
