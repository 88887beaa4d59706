#include "standin/web/ServerCertificate.h"

#include <memory>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <stdexcept>

namespace {
constexpr long kDay = 24 * 60 * 60;

void AddExtension(X509* certificate, int kind, const char* value)
{
    const std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> extension(
        X509V3_EXT_conf_nid(nullptr, nullptr, kind, value), &X509_EXTENSION_free);
    X509_add_ext(certificate, extension.get(), -1);
}
} // namespace

ServerCertificate::ServerCertificate()
    : _context(SSL_CTX_new(TLS_server_method()))
{
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), &EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), &X509_free);
    X509_set_version(certificate.get(), X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -kDay);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 30 * kDay);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("local server"), -1, -1, 0);
    X509_set_issuer_name(certificate.get(), name);
    AddExtension(certificate.get(), NID_subject_alt_name, "IP:127.0.0.1");
    AddExtension(certificate.get(), NID_basic_constraints, "critical,CA:TRUE");
    if (!X509_sign(certificate.get(), key.get(), EVP_sha256())
        || SSL_CTX_use_certificate(_context, certificate.get()) != 1
        || SSL_CTX_use_PrivateKey(_context, key.get()) != 1)
        throw std::runtime_error("The server's certificate could not be made");

    const std::unique_ptr<BIO, decltype(&BIO_free)> text(BIO_new(BIO_s_mem()), &BIO_free);
    PEM_write_bio_X509(text.get(), certificate.get());
    char* data = nullptr;
    const long size = BIO_get_mem_data(text.get(), &data);
    _text.assign(data, size_t(size));
}

ServerCertificate::~ServerCertificate() { SSL_CTX_free(_context); }
