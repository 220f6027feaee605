using MorvellanServer;

namespace Morvellan.Tests;

public sealed class FusionTests : ScreenTest
{
    readonly TestAccount account;

    public FusionTests() =>
        account = new(
            game,
            server =>
                server.Grant([new("key", 50_000), new("runeFusionToken", 50), new("bossAsh", 9)])
        );

    /// <summary>The keys of all owned runes of a rank.</summary>
    static int[] Runes(int rank) =>
        [
            .. ClientData
                .GetRuneList()
                .SelectMany(rune =>
                    Enumerable.Repeat(RuneDef.GetKey(rune.Key), rune.Value.GetValueOrDefault(rank))
                )
                .Order(),
        ];

    void Own(int rank, params int[] keys) =>
        account.Edit(server => Array.ForEach(keys, key => server.Runes.Add(key, rank)));

    bool Buy(string product, object fields, int count = 1)
    {
        var request = Json.From(fields)!.AsObject();
        request["productIds"] = Json.From(Enumerable.Repeat(Product.Prefix + product, count));
        return account
                .Await(FirebaseDatabase.CallHttpsFunction("PurchaseItems", request))
                .ResultCode == 0;
    }

    List<int> Mix(bool isGeneral, params int[] snacks) =>
        account.Await(FirebaseFunc.ComposeSnack([.. snacks], isGeneral, $"{Guid.NewGuid():N}"));

    [Theory]
    [InlineData("fixed_T3_Level1", 2, 1, 1, 2, 1_02)]
    [InlineData("fixed_T5_Level1", 4, 1, 1, 2, 1_02_00_00)]
    [InlineData("fixed_T5_Level3", 4, 3, 1_02_03_00, 4_05_06_00, 1_02_03_04)]
    [InlineData("fixed_change_T4_Level1", 3, 1, 1_02_03, 4, 1_04_03)]
    [InlineData("fixed_T3_Level1", 2, 1, 1_02, 3, null)] // The slot is filled.
    [InlineData("fixed_change_T3_Level1", 2, 1, 1, 3, null)] // The cheap change cannot fill.
    [InlineData("fixed_T4_Level2", 3, 2, 1, 3_04_00, null)] // The slot before is empty.
    [InlineData("fixed_T4_Level2", 3, 2, 1_02_00, 3, null)] // The material has too few options.
    [InlineData("fixed_T4_Level2", 3, 2, 1_02_00, 2_03_00, null)] // The rune has that option.
    [InlineData("fixed_T4_Level1", 3, 2, 1_02_00, 3_04_00, null)] // The price of another slot.
    [InlineData("fixed_T3_Level1", 4, 1, 1, 2, null)] // The price of another rank.
    public void A_fusion_gives_what_its_product_names_or_changes_nothing(
        string form,
        int rank,
        int optionIndex,
        int runeId,
        int costRuneId,
        int? fused
    )
    {
        Own(rank, runeId, costRuneId);
        long keys = ClientData.KeysTotalAmount;
        int optionRuneId = RuneDef.GetHeadOption(costRuneId);

        bool isSold = Buy(
            "rune_fusion_" + form,
            new
            {
                runeId,
                rank,
                optionIndex,
                costRuneId,
                optionRuneId,
            }
        );

        Assert.Equal(fused != null, isSold);
        Assert.Equal(fused is { } key ? [key] : ((int[])[runeId, costRuneId]).Order(), Runes(rank));
        Assert.Equal(isSold, ClientData.KeysTotalAmount < keys);
    }

    [Fact]
    public void A_rune_is_its_own_material_only_with_a_second_copy()
    {
        var request = new
        {
            runeId = 1,
            rank = 2,
            optionIndex = 1,
            costRuneId = 1,
        };
        Own(2, 1);
        Assert.False(Buy("rune_fusion_T3_Level1", request));
        Own(2, 1);

        Assert.True(Buy("rune_fusion_T3_Level1", request));

        string gained = RuneDef.GetOptions(RuneDef.GetId(Assert.Single(Runes(2))))[1];
        Assert.Contains(gained, RuneDef.GetAddableOptions("Rune_Attack"));
    }

    [Theory]
    [InlineData("T5", 1, 2, 2500)]
    [InlineData("T5_3", 1_02_03_04, 1, 10_000)]
    [InlineData("T5_1", 1_02_00_00, 2, 5000)]
    [InlineData("T5", 1, 3, 0)]
    [InlineData("T5_3", 1_02_00_00, 1, 0)]
    [InlineData("T4", 1, 1, 0)]
    public void Dissolving_pays_only_for_copies_that_are_owned(
        string form,
        int runeId,
        int count,
        int pieces
    )
    {
        Own(4, runeId, runeId);

        Buy("rune_decompose_" + form, new { runeId }, count);

        Assert.Equal(
            (pieces, pieces > 0 ? 2 - count : 2),
            (ClientData.RunePieceCount, Runes(4).Length)
        );
    }

    [Theory]
    [InlineData(true, new[] { 10 })]
    [InlineData(true, new[] { 10, 11 })]
    [InlineData(true, new[] { 10, 10, 10, 20 })]
    [InlineData(false, new[] { 14, 14 })]
    [InlineData(false, new[] { 11, 11, 11, 11 })] // Nine ashes pay for one pair only.
    public void A_refused_mixing_changes_nothing(bool isGeneral, int[] snacks)
    {
        int[] owned = [10, 11, 14];
        account.Edit(server => Array.ForEach(owned, id => server.Snacks.Add(id, 4)));

        Assert.Empty(Mix(isGeneral, snacks));

        Assert.All(owned, id => Assert.Equal(4, ClientData.GetSnackCount(id)));
        Assert.Equal(9, ClientData.BossAshes);
    }

    [Fact]
    public void Mixing_raises_the_grade_as_often_as_the_table_says()
    {
        account.Edit(server => Array.ForEach([10, 14], id => server.Snacks.Add(id, 1002)));

        var plain = Mix(isGeneral: true, [.. Enumerable.Repeat(10, 1000)]);

        Assert.All(plain, id => Assert.True(SnackHoldings.Exists(id) && id % 10 <= 1));
        int percent = MixingTable.Shipped.GradeUpPercent;
        Assert.InRange(
            plain.Count(id => id % 10 == 1) * 100 / plain.Count,
            percent - 7,
            percent + 7
        );
        Assert.All(
            Mix(isGeneral: true, [.. Enumerable.Repeat(14, 20)]),
            id => Assert.Equal(4, id % 10)
        );
        Assert.Equal(1, Assert.Single(Mix(isGeneral: false, 10, 10)) % 10);
        Assert.Equal(4, ClientData.BossAshes);
    }
}
