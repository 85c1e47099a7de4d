#pragma once

namespace server {

struct Exchange;

// Notes what the portions can have brought that left the restaurant with a request.
void countSales(Exchange& exchange);

// Pays what a report says that the restaurant has earned, as far as it has sold as much. Tips come later than
// the payment for a dish, so what is left over counts for the next report.
void payEarnings(Exchange& exchange);

}  // namespace server
