using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's rows of gifts. Who shows them hears of a change before it happens.</summary>
public sealed class FreeGiftsStateDictionary() : StateDictionary<FreeGiftType, FreeGiftState, FreeGift>(
    record => record.Type, type => new FreeGift { Type = type }, record => new FreeGiftState(record))
{
    public override void IngestUpdate(FreeGift?[]? records, UpdateOperations operation, bool reverse)
    {
        if (records is not null)
        {
            QXEventDispatch.GenerateEvent(EventNames.IngestingFreeGiftsUpdate);
            base.IngestUpdate(records, operation, reverse);
        }
    }
}
